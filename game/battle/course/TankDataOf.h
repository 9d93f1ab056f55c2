#pragma once

#include "game/battle/course/TankData.h"
#include "game/hangar/armory/VehicleInfo.h"

// The record of an undamaged vehicle with these parameters; a missing one counts as 0. The player's own fields stay empty.
TankData TankDataOf(const VehicleInfo::Parameters& parameters);
