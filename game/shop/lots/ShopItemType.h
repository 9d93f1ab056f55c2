#pragma once

#include "engine/data/Enum.h"

// Kinds of what the hangar sells. All are those of a vehicle, without the kits.
ENUM(ShopItemType, None = 0, Vehicle = 1, Module = 2, Pattern = 4, Decal = 8, ConsumableKit = 16, All = 15)
