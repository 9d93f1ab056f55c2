#pragma once

#include "engine/math/Vec.h"

class VehicleController;

// Where another player's vehicle can be. He tells its place himself, and there it is shown; but what it hits, takes and lays is judged
// from a place that follows the told one no faster than the vehicle can move, and jumps only to a spawn point.
Vec3 PlaceOf(VehicleController& vehicle);

// Whether it can have been at this place just now. Others hear of it a moment later, so the answer is generous.
bool IsWithinReach(VehicleController& vehicle, Vec3 place);
float FastestOf(VehicleController& vehicle);  // metres a second, also when it is thrown about or falls
float ReachOf(VehicleController& vehicle);    // metres by which it may be elsewhere than PlaceOf

namespace Reach {
void Follow(VehicleController& vehicle, Vec3 told);             // with each state that its owner sends
bool MayReturnAt(VehicleController& vehicle, Vec3 spawnPoint);  // its owner puts it there; what passes is counted
void Forget();                                                  // in another room the numbers belong to others
}
