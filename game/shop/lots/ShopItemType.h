#pragma once

#include "engine/base/Enum.h"

// Kinds of what the hangar sells. `All` means vehicles and all that belongs to them, so not the kits.
ENUM(ShopItemType, None = 0, Vehicle = 1, Module = 2, Pattern = 4, Decal = 8, ConsumableKit = 16, All = 15)
