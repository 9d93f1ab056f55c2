#pragma once

#include "game/battle/course/TankData.h"
#include "game/hangar/armory/VehicleInfo.h"

// The record of a whole vehicle with these parameters; one that is missing counts as 0. Who drives it is left open.
TankData TankDataOf(const VehicleInfo::Parameters& parameters);
