#pragma once

#include "engine/data/Enum.h"

// The power of a battle item may be a share of a vehicle's value, such as its attack: of its owner's, or of its target's.
ENUM(DamageCalcContext, None, Owner, Target)
