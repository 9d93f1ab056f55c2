#pragma once

#include "engine/math/Vec.h"

class VehicleController;

// Whether a vehicle can have been at this place just now. Others see it where it was a moment ago, so the answer is generous:
// it only keeps a player from collecting bonuses and laying mines from afar.
bool IsWithinReach(VehicleController& vehicle, Vec3 place);

float ReachOf(VehicleController& vehicle);  // metres by which it may be elsewhere than it is shown
