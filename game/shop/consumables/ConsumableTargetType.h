#pragma once

#include "engine/data/Enum.h"

// Whom a consumable works on; None: its user.
ENUM(ConsumableTargetType, None, Friend, Enemy)
