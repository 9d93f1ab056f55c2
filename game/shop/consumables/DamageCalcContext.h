#pragma once

#include "engine/data/Enum.h"

// Whose value the power of a battle item is taken from.
ENUM(DamageCalcContext, None, Owner, Target)
