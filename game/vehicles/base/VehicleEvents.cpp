#include "game/vehicles/base/VehicleEvents.h"

#include "game/vehicles/base/VehicleController.h"

bool VehicleEvents::IsAbout(int playerId, const Ref<VehicleController>& vehicle) {
    return vehicle && vehicle->data && vehicle->data->playerId == playerId;
}

bool VehicleEvents::IsAboutMain(int playerId, const Ref<VehicleController>& vehicle) {
    return IsAbout(playerId, vehicle) && vehicle->IsMain();
}
