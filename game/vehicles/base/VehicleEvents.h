#pragma once

#include "engine/objects/Tracked.h"

class VehicleController;

// Most events of a battle name a player. With these a part of a vehicle tells its own from the others'.
namespace VehicleEvents {
bool IsAbout(int playerId, const Ref<VehicleController>& vehicle);      // false until the vehicle has its record
bool IsAboutMain(int playerId, const Ref<VehicleController>& vehicle);  // the vehicle must be the local player's own
}
