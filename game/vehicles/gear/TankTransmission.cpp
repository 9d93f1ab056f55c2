#include "game/vehicles/gear/TankTransmission.h"

#include "engine/data/SceneClass.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(TankTransmission, TransmissionController)
SCENE_CLASS(TransmissionControllerYS, TankTransmission)
SCENE_CLASS(TransmissionControllerNG, TankTransmission)

void TankTransmission::WhenWoken() {
    tankController = object.Get<VehicleController>();
    TransmissionController::WhenWoken();
}

void TankTransmission::Receive() {
    constexpr float STEERING_SMOOTHNESS_RATIO = 0.5f;  // wheels turn by half of the remaining way in each step
    Spin(tankController->LocalVelocity().z, tankController->LocalAngularVelocity().y);
    TurnTowards(tankController->XAxisAcceleration(), STEERING_SMOOTHNESS_RATIO);
}
