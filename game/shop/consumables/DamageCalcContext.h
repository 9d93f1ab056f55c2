#pragma once

#include "engine/base/Enum.h"

// The power of a battle item may be a share of a vehicle's value, such as its attack: of its owner's, or of its target's.
// None: its power is a number of its own.
ENUM(DamageCalcContext, None, Owner, Target)
