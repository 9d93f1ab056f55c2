#pragma once

#include "engine/base/Enum.h"

// Whom a consumable works on; None: its user.
ENUM(ConsumableTargetType, None, Friend, Enemy)
