#include "game/vehicles/effects/CrashTransformVehicle.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(CrashTransformVehicle, Component, turret)

void CrashTransformVehicle::WhenWoken() {
    Dispatcher::Subscribe(EventId::TankLeftTheGame, this, &CrashTransformVehicle::OnTankLeftTheGame);
}

void CrashTransformVehicle::Init(const Ref<VehicleController>& vehicle) {
    playerId = vehicle->data->playerId;
}

void CrashTransformVehicle::OnTankLeftTheGame(int whoLeft) {
    if (whoLeft == playerId) object.Destroy();
}
