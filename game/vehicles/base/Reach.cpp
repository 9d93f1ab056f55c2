#include "game/vehicles/base/Reach.h"

#include "game/vehicles/base/VehicleController.h"

float ReachOf(VehicleController& vehicle) {
    constexpr float reach = 30, lag = 3;  // metres, seconds
    return reach + lag * vehicle.MaxSpeed();
}

bool IsWithinReach(VehicleController& vehicle, Vec3 place) {
    return Distance(vehicle.object.Position(), place) <= ReachOf(vehicle);
}
