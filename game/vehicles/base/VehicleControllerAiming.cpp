// What the vehicle's gun is aimed at.

#include "engine/math/Maths.h"
#include "engine/physics/Collider.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/panels/BattleGUI.h"
#include "game/vehicles/base/VehicleController.h"

VehicleController::AimPointInfo::AimPointInfo(Vec3 point, const Physics::Hit& hit) : point(point), hit(hit) {
    TryGetHitTarget(hit, target);
    critZone = hit && hit.collider->object.tag == "CritZone";
}

bool VehicleController::TryGetHitTarget(const Physics::Hit& hit, Ref<VehicleController>& vehicle) {
    vehicle = hit ? hit.collider->object.GetAbove<VehicleController>() : Ref<VehicleController>();
    return bool(vehicle);
}

void VehicleController::Aiming() {
    aimingController ? aimingController->Aiming() : OutdatedAiming();
}

Ref<VehicleController> VehicleController::Target() const {
    return aimingController ? aimingController->Target : target;
}

Vec3 VehicleController::TargetPosition() {
    return aimingController ? aimingController->TargetPosition : targetPosition;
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
    target = {};
    if (aimingController) aimingController->Target = {};
    Dispatcher::Send(EventId::TargetAimed, AimedTarget{data->playerId, former->data->playerId, false});
}

Box VehicleController::GetEntireAimBounds() const {
    Box bounds;
    for (auto& collider : boundColliders)
        if (collider) bounds.Hold(collider->Bounds());
    return bounds;
}

// ---- The first frames, before it has an aiming controller. Planes and helicopters override Aiming instead

void VehicleController::OutdatedAiming() {
    if (!ShotPoint()) return;
    const AimPointInfo choice = ChooseAimPoint();
    if (!choice.hit) return ResetGunsight();
    SetNewAimPointInfo(choice);
    if (!choice.target) return;  // the gun points at something else than a vehicle: the sight stays as it is

    // Release the old target first, because that also hides the sight.
    const bool changed = Target() != choice.target;
    if (changed) ResetGunsight();
    targetPosition = choice.point;
    if (!IsBot())
        BattleGUI::ShowGunSightForWorld({choice.point.x, choice.hit.collider->Bounds().Centre().y, choice.point.z}, choice.hit.distance);
    if (!changed) return;
    target = choice.target;
    Dispatcher::Send(EventId::TargetAimed, AimedTarget{data->playerId, target->data->playerId, true});
}

// Sweeps a tall, thin capsule along the gun. Prefers a weak spot, then the current target, then whatever is nearest.
VehicleController::AimPointInfo VehicleController::ChooseAimPoint() {
    const Pose gun = ShotPoint()->World();
    const Vec3 forward = gun.rotation.Forward(), reach = gun.rotation.Up() * VertAimCapture();
    AimPointInfo kept, nearest;
    for (auto& hit : Physics::CapsuleSweep(gun.position + reach, gun.position - reach, HorizAimCapture(), forward, MaxAimDistance(),
                                           enemyLayerMask, Physics::Triggers::Ignored)) {
        AimPointInfo aimPoint;
        if (Dot(forward, (hit.point - gun.position).Normalised()) < MaxShootAngleCos || !CheckHitPoint(hit, aimPoint)) continue;
        if (aimPoint.critZone) return aimPoint;
        if (aimPointInfo.target && aimPoint.hit.collider == aimPointInfo.hit.collider) kept = aimPoint;
        if (!nearest.hit || aimPoint.hit.distance < nearest.hit.distance) nearest = aimPoint;
    }
    return kept.hit ? kept : nearest;
}

// Whether a shot would get through to what the sweep has found, and if so, where to aim.
bool VehicleController::CheckHitPoint(const Physics::Hit& hit, AimPointInfo& aimPoint) {
    const Vec3 gun = ShotPoint()->Position();
    // The first thing in the way of a shot at `at`. The ray ends `beyond` metres behind the hit.
    const auto shoot = [&](Vec3 at, float beyond) {
        return Physics::Ray(gun, (at - gun).Normalised(), hit.distance + beyond, hitMask, Physics::Triggers::Ignored);
    };
    const auto isFree = [&](const Physics::Hit& first) { return !first || first.collider == hit.collider; };

    if (const auto straight = shoot(hit.point, 0.5f); isFree(straight)) {
        aimPoint = straight ? AimPointInfo(straight.point, straight) : AimPointInfo(hit.point, hit);
        return true;
    }

    // Players may also hit a target of which only the upper or lower edge shows.
    constexpr float inside = 0.05f;
    const Box bounds = hit.collider->Bounds();
    const auto shows = [&](float height) { return isFree(shoot({hit.point.x, height, hit.point.z}, 10)); };
    const bool reached = !IsBot() && (shows(bounds.max.y - inside) || shows(bounds.min.y + inside));
    aimPoint = reached ? AimPointInfo(hit.point, hit) : AimPointInfo();
    return reached;
}

void VehicleController::SetNewAimPointInfo(const AimPointInfo& aimPoint) {
    lastAimPointInfo = std::exchange(aimPointInfo, aimPoint);
    if (IsBot()) return;
    if (lastAimPointInfo.target && lastAimPointInfo.target != aimPointInfo.target) lastAimPointInfo.target->IsMarked(false);
    if (aimPointInfo.target) aimPointInfo.target->IsMarked(true);
}
