#pragma once

#include "engine/base/Enum.h"

namespace Bravik {
// The colour behind a reward.
ENUM(BgType, none, silver, gold, green, red)
}
