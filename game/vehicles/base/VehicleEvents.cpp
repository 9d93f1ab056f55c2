#include "game/vehicles/base/VehicleEvents.h"

#include "game/battle/course/BattleEvents.h"
#include "game/vehicles/base/VehicleController.h"

bool VehicleEvents::IsAbout(EventInfo* info, const Ref<VehicleController>& vehicle) {
    return vehicle && vehicle->data && PlayerOf(*info) == vehicle->data->playerId;
}

bool VehicleEvents::IsAboutMain(EventInfo* info, const Ref<VehicleController>& vehicle) {
    return IsAbout(info, vehicle) && vehicle->IsMain();
}
