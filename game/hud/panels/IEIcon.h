#pragma once

#include "engine/base/Enum.h"

// Icons of the strip that shows a vehicle's effects.
ENUM(IEIcon, None, Bonus_Attack, Bonus_ROF, Boost, Landmine, Missile)
