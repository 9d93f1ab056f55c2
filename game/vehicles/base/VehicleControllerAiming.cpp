// What the vehicle's gun is aimed at.

#include "engine/physics/Collider.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/panels/BattleGUI.h"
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
    return aimingController->Target;
}

void VehicleController::Target(Ref<VehicleController> value) {
    aimingController->Target = value;
}

Vec3 VehicleController::TargetPosition() const {
    return aimingController->TargetPosition;
}

void VehicleController::TargetPosition(Vec3 value) {
    aimingController->TargetPosition = value;
}

const AimPointInfo& VehicleController::AimPoint() const {
    return aimingController->aimPointInfo;
}

void VehicleController::AimPoint(const AimPointInfo& value) {
    aimingController->aimPointInfo = value;
}

int VehicleController::TargetId() const {
    return TargetAimed() ? Target()->data->playerId : -1;
}

Vec3 VehicleController::AimPointLocalToTarget() {
    return TargetAimed() ? Target()->object.World().PointInside(TargetPosition()) : Vec3{};
}

void VehicleController::ResetGunsight() {
    const auto former = Target();
    if (!former) return;
    if (!IsBot()) {
        BattleGUI::HideGunSight();
        former->IsMarked(false);
    }
    Target({});
    Dispatcher::Send(EventId::TargetAimed, AimedTarget{data->playerId, former->data->playerId, false});
}

Box VehicleController::GetEntireAimBounds() const {
    Box bounds;
    for (auto& collider : boundColliders)
        if (collider) bounds.Hold(collider->Bounds());
    return bounds;
}
