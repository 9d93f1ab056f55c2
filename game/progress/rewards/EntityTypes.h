#pragma once

#include "engine/data/Enum.h"

namespace Bravik {
// Kinds of reward, by the names that the game server uses.
ENUM(EntityTypes, money, consumable, cam, decal, vip, consumableKit)
}
