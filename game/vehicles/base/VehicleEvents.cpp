#include "game/vehicles/base/VehicleEvents.h"

#include "game/vehicles/base/VehicleController.h"

template <class... Payloads>
static bool BeginsWith(EventInfo* info, int number) {
    return ((info->As<Payloads>() && info->As<Payloads>()->int1 == number) || ...);
}

bool VehicleEvents::IsAbout(EventInfo* info, const Ref<VehicleController>& vehicle) {
    return vehicle && vehicle->data && BeginsWith<EventInfo_I, EventInfo_II, EventInfo_III>(info, vehicle->data->playerId);
}

bool VehicleEvents::IsAboutMain(EventInfo* info, const Ref<VehicleController>& vehicle) {
    return IsAbout(info, vehicle) && vehicle->IsMain();
}
