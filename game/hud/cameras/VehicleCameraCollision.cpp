#include "game/hud/cameras/VehicleCameraCollision.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(VehicleCameraCollision, Component)

void VehicleCameraCollision::WhenWoken() {
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &VehicleCameraCollision::OnMainTankAppeared);
}

void VehicleCameraCollision::OnMainTankAppeared() {
    myVehicle = BattleController::MyVehicle();
}

// Checks IsAvailable because a destroyed vehicle leaves the trigger, too, and must stay hidden.
void VehicleCameraCollision::ShowIfOwn(const Ref<Collider>& part, bool shown) {
    const auto holder = part ? part->object.Parent() : nullptr;
    if (!myVehicle || !holder) return;
    if (holder == Ref(&myVehicle->object) || holder == myVehicle->Turret()) myVehicle->IsVisible(shown && myVehicle->IsAvailable());
}
