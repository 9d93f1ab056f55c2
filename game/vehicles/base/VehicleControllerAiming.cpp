// What the vehicle's gun is aimed at.

#include "engine/physics/Collider.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/weapons/AimingController.h"

bool VehicleController::TryGetHitTarget(const Physics::Hit& hit, Ref<VehicleController>& vehicle) {
    vehicle = hit ? hit.collider->object.GetAbove<VehicleController>() : Ref<VehicleController>();
    return bool(vehicle);
}

void VehicleController::Aiming() {
    aimingController->Aiming();
}

Ref<VehicleController> VehicleController::Target() const {
    return aimingController->Target();
}

Vec3 VehicleController::TargetPosition() const {
    return aimingController->TargetPosition;
}

float VehicleController::TargetDistance() const {
    return aimingController->TargetDistance;
}

AimPointInfo VehicleController::AimPoint() const {
    return {TargetPosition(), Target()};
}

int VehicleController::TargetId() const {
    return TargetAimed() ? Target()->data->playerId : -1;
}

Vec3 VehicleController::AimPointLocalToTarget() {
    return TargetAimed() ? Target()->object.World().PointInside(TargetPosition()) : Vec3{};
}

void VehicleController::ResetGunsight() {
    if (TargetAimed()) aimingController->Aim({});
}

Box VehicleController::GetEntireAimBounds() const {
    Box bounds;
    for (auto& collider : boundColliders)
        if (collider) bounds.Hold(collider->Bounds());
    return bounds;
}
