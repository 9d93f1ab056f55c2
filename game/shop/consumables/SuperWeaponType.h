#pragma once

#include "engine/data/Enum.h"

ENUM(SuperWeaponType, None, MachineGun, AGS, ATGW)
