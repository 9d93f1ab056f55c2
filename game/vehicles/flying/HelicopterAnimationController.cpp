#include "game/vehicles/flying/HelicopterAnimationController.h"

#include "engine/data/SceneClass.h"
#include "game/vehicles/flying/HelicopterController.h"
#include "game/vehicles/flying/Rotor.h"

SCENE_CLASS(HelicopterAnimationController, Component, rotors)

void HelicopterAnimationController::WhenWoken() {
    helicopterController = object.Get<HelicopterController>();
}

void HelicopterAnimationController::Receive() {
    SpinRotors(helicopterController->AccelerationProgress());
}

void HelicopterAnimationController::SpinRotors(float value) {
    for (const auto& rotor : rotors) rotor->Rotate(value);
}
