#pragma once

#include "game/battle/course/TankData.h"
#include "game/link/catalogue/VehicleInfo.h"

// Creates the record of an undamaged vehicle with these parameters; a missing one counts as 0. The fields about the player stay empty.
TankData TankDataOf(const VehicleInfo::Parameters& parameters);
