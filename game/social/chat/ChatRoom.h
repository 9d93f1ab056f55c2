#pragma once

#include "engine/base/Enum.h"

namespace Tanks::Models {
// `Unspecified` stands for all rooms but the clan's, which the game asks for together.
ENUM(ChatRoom, Unspecified, Country, Region, City, Clan)
}
