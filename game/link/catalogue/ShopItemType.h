#pragma once

#include "engine/base/Enum.h"

// The kinds of items that the hangar sells. `All` means vehicles and everything that belongs to them, so not the kits.
ENUM(ShopItemType, None = 0, Vehicle = 1, Module = 2, Pattern = 4, Decal = 8, ConsumableKit = 16, All = 15)
