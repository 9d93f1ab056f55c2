// Every test program of the game has this. A test must not fail by luck, so random numbers are the same in each run.

#include "game/foundation/tools/MiscTools.h"

[[maybe_unused]] static const bool seeded = (MiscTools::Random().seed(1), true);
