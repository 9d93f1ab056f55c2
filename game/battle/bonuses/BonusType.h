#pragma once

#include "engine/data/Enum.h"

// What a bonus gives. Purchases and effects name their source with it, too.
ENUM(BonusType, None = 0, Silver = 2, Gold = 3, Experience = 4, Fuel = 5, Reload = 6, Boost = 7, Attack = 8, Landmine = 9, Health = 10,
     GoldRush = 50, MissileShell = 100, ShellEffect = 101, Consumable = 200)
