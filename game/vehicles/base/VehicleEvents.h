#pragma once

#include "engine/objects/Tracked.h"

class VehicleController;

// Most battle events carry a player's number. Parts of a vehicle use these to recognise the events about their own vehicle.
namespace VehicleEvents {
bool IsAbout(int playerId, const Ref<VehicleController>& vehicle);      // false until the vehicle has its `data`
bool IsAboutMain(int playerId, const Ref<VehicleController>& vehicle);  // also requires that the local player drives it
}
