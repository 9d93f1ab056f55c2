#pragma once

#include "engine/data/Enum.h"

namespace Tanks::Models {
ENUM(ChatRoom, Unspecified, Country, Region, City, Clan)
}
