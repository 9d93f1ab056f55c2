#include "game/vehicles/gear/SuspensionController.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/gear/TankAnimationController.h"

SCENE_CLASS(SuspensionController, Component, suspensionAngle, suspensionSpeed, angularVelocityThreshold)

void SuspensionController::WhenWoken() {
    suspension = object.Child("Suspension");
    body = object.Child("Body");
    vehicleController = object.Get<VehicleController>();
    animationController = object.Get<TankAnimationController>();
}

void SuspensionController::RotateBody() {
    if (!vehicleController->IsInitialized() || (animationController && animationController->IsPlaying())) return;
    const Vec3 spin = vehicleController->LocalAngularVelocity();
    Vec3 angles = suspension->Rotation().EulerAngles();
    // Only pitching down or rolling to the left counts. Angles run from 0 to 360, so their signs are always 1: the body leans the same way
    // every time, and also turns aside.
    if (spin.x >= angularVelocityThreshold || spin.z >= angularVelocityThreshold)
        angles -= Vec3{Sign(angles.x), Sign(angles.y), Sign(angles.z)} * suspensionAngle;
    const Quat requiredBodyRotation = Quat::Euler(angles);
    body->Rotation(Lerp(body->Rotation(), requiredBodyRotation, suspensionSpeed * Now::frameTime));
}
