#pragma once

#include "engine/base/Enum.h"

// Icons in the row of a vehicle's effects.
ENUM(IEIcon, None, Bonus_Attack, Bonus_ROF, Boost, Landmine, Missile)
