#pragma once

#include "engine/objects/Tracked.h"

class VehicleController;
struct EventInfo;

// Most events of a battle begin with a player's number. With these a part of a vehicle tells its own from the others'.
namespace VehicleEvents {
bool IsAbout(EventInfo* info, const Ref<VehicleController>& vehicle);      // false until the vehicle has its record
bool IsAboutMain(EventInfo* info, const Ref<VehicleController>& vehicle);  // the vehicle must be the local player's own
}
