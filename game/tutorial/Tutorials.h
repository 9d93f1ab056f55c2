#pragma once

#include "engine/base/Enum.h"

// The steps that lead a new player, in their order, by the names that the profile keeps.
ENUM(Tutorials, battleTutorial, enterName, goToBattle, vehicleUpgrade, buyCamouflage, buyVehicle)
