#pragma once

#include "engine/data/Enum.h"

// Icons of the strip that shows a vehicle's effects.
ENUM(IEIcon, None, Bonus_Attack, Bonus_ROF, Boost, Landmine, Missile)
