#pragma once

#include "engine/base/Enum.h"

// What a bonus gives. Attack and Reload can also be bought for the next life. Effects also use this type to name their source; ShellEffect
// and Consumable exist only for that.
ENUM(BonusType, None = 0, Silver = 2, Gold = 3, Experience = 4, Fuel = 5, Reload = 6, Boost = 7, Attack = 8, Landmine = 9, Health = 10,
     GoldRush = 50, MissileShell = 100, ShellEffect = 101, Consumable = 200)
