// What the vehicle's gun is aimed at.

#include "engine/physics/Collider.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/panels/BattleGUI.h"
#include "game/vehicles/base/VehicleController.h"

void VehicleController::Aiming() {
    if (aimingController) aimingController->Aiming();
}

Ref<VehicleController> VehicleController::Target() {
    return aimingController ? aimingController->Target : Ref<VehicleController>();
}

Vec3 VehicleController::TargetPosition() {
    return aimingController ? aimingController->TargetPosition : Vec3{};
}

int VehicleController::TargetId() {
    return TargetAimed() ? Target()->data->playerId : -1;
}

Vec3 VehicleController::AimPointLocalToTarget() {
    return TargetAimed() ? Target()->object.World().PointInside(TargetPosition()) : Vec3{};
}

void VehicleController::ResetGunsight() {
    if (aimingController) aimingController->Aim({});
}

Box VehicleController::GetEntireAimBounds() {
    Box bounds;
    for (auto& collider : boundColliders)
        if (collider) bounds.Hold(collider->Bounds());
    return bounds;
}
