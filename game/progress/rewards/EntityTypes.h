#pragma once

#include "engine/base/Enum.h"

namespace Bravik {
// Kinds of reward, by the names that the game server uses: `cam` is a camouflage.
ENUM(EntityTypes, money, consumable, cam, decal, vip, consumableKit)
}
