#pragma once

#include "engine/base/Enum.h"

ENUM(SuperWeaponType, None, MachineGun, AGS, ATGW)
