#include "game/vehicles/base/Reach.h"

#include "game/vehicles/base/VehicleController.h"

bool IsWithinReach(VehicleController& vehicle, Vec3 place) {
    constexpr float reach = 30, lag = 3;  // metres, seconds
    return Distance(vehicle.object.Position(), place) <= reach + lag * vehicle.MaxSpeed();
}
