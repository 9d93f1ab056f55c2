// In every test program of the game. A test must not fail by luck, so chance begins at the same place in each run.

#include "game/foundation/tools/MiscTools.h"

[[maybe_unused]] static const bool seeded = (MiscTools::Random().seed(1), true);
