#pragma once

#include "engine/base/Enum.h"

// Who is affected by a consumable. None: its user.
ENUM(ConsumableTargetType, None, Friend, Enemy)
