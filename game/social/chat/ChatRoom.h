#pragma once

#include "engine/base/Enum.h"

namespace Tanks::Models {
ENUM(ChatRoom, Unspecified, Country, Region, City, Clan)
}
