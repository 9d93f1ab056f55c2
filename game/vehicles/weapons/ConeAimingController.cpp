#include "game/vehicles/weapons/ConeAimingController.h"

#include "game/battle/course/BattleController.h"
#include "game/vehicles/base/VehicleController.h"

void ConeAimingController::Aiming() {
    if (!owner->IsInitialized()) return;  // a bot's brain begins to aim while the bot is still being set up
    if (owner->IsCrashing()) return owner->ResetGunsight();

    // 1. Keep the target for as long as possible, even if others come nearer.
    float sqrDistance = SqrMaxAimDistance();
    const auto chosen = TargetCanBeCaptured(Target(), sqrDistance) ? Target() : GetPossibleTarget();

    // 2. Release the old target first.
    if (chosen != Target()) owner->ResetGunsight();
    if (!chosen) return;
    TargetPosition = chosen->object.Position();
    TargetDistance = Distance(TargetPosition, owner->object.Position());
    Aim(chosen);
}

// Each vehicle that can be captured lowers the limit, so the last one is the nearest.
Ref<VehicleController> ConeAimingController::GetPossibleTarget() const {
    float sqrDistance = SqrMaxAimDistance();
    Ref<VehicleController> nearest;
    for (auto& [playerId, vehicle] : BattleController::allVehicles)
        if (TargetCanBeCaptured(vehicle, sqrDistance)) nearest = vehicle;
    return nearest;
}

bool ConeAimingController::TargetCanBeCaptured(const Ref<VehicleController>& vehicle, float& sqrDistance) const {
    const bool isEnemy =
        vehicle && vehicle != owner && vehicle->IsAvailable() && !vehicle->IsCrashing() && !VehicleController::AreFriends(owner, vehicle);
    if (!isEnemy || !owner->ShotPoint() || !owner->CannonEnd()) return false;
    const Vec3 there = vehicle->object.Position(), way = there - owner->object.Position();
    if (way.LengthSquared() > sqrDistance) return false;
    if (Dot(owner->ShotPoint()->Rotation().Forward(), way.Normalised()) < owner->MaxShootAngleCos) return false;

    // The ray comes last because it costs most. It starts at the muzzle: pilots can see over rocks that their gun can't fire over.
    const auto hit = Physics::Line(owner->CannonEnd()->Position(), there, owner->HitMask(), Physics::Triggers::Ignored);
    if (Ref<VehicleController> inTheWay; hit && (!VehicleController::TryGetHitTarget(hit, inTheWay) || inTheWay != vehicle)) return false;
    sqrDistance = way.LengthSquared();
    return true;
}

float ConeAimingController::SqrMaxAimDistance() const {
    return owner->MaxAimDistance() * owner->MaxAimDistance();
}
