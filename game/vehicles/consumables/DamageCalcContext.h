#pragma once

#include "engine/base/Enum.h"

// The power of a battle item may depend on a value, such as attack, of its owner or its target. None: it depends on neither.
ENUM(DamageCalcContext, None, Owner, Target)
