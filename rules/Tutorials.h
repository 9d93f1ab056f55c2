#pragma once

#include "engine/base/Enum.h"

// The tutorials of a new player, in their order. The profile stores them by these names.
ENUM(Tutorials, battleTutorial, enterName, goToBattle, vehicleUpgrade, buyCamouflage, buyVehicle)
