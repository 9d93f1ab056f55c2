#include "game/vehicles/cars/EngineController.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/foundation/tools/HelpTools.h"

SCENE_CLASS(EngineController, Component, accelerationRatio, idleSpeedMultiplier)

void EngineController::Acceleration(float requiredTorque) {
    RequiredTorque = requiredTorque;
    Torque = MoveTowards(Torque, RequiredTorque, IsAccelerating() ? accelerationRatio : accelerationRatio / idleSpeedMultiplier);
}

void EngineController::Stop() {
    Acceleration(0);
    Torque = 0;
}

bool EngineController::IsAccelerating() const {
    return !HelpTools::Approximately(RequiredTorque, 0.f);
}

bool EngineController::IsChangingDirection() const {
    return IsAccelerating() && (RequiredTorque > 0) != (Torque > 0);
}

float EngineController::AccelerationProgress() const {
    return IsAccelerating() ? Clamp01(Torque / RequiredTorque) : 0;
}
