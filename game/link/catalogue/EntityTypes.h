#pragma once

#include "engine/base/Enum.h"

namespace Bravik {
// Kinds of reward, named as the game server names them. `cam` is a camouflage.
ENUM(EntityTypes, money, consumable, cam, decal, vip, consumableKit)
}
