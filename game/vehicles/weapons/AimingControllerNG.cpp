#include "game/vehicles/weapons/AimingControllerNG.h"

#include <cmath>
#include <utility>

#include "engine/device/Device.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/Vector3Extensions.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/vehicles/base/VehicleController.h"

namespace {
constexpr float aimEverySeconds = 0.15f;  // for bots
constexpr float horizAngle = 3;           // degrees beside the line of fire within which an enemy is still found
constexpr float lockingTime = 0.5f;       // seconds
}

void AimingControllerNG::Subscribe() {
    Dispatcher::Subscribe(EventId::TankKilled, this, &AimingControllerNG::OnMyTankRespawned);
}

bool AimingControllerNG::IsAutoAimOn() const {
    constexpr int DefaultAutoAiming = 1;
    return Device::TouchControls() && ProfileInfo::autoAimingType == DefaultAutoAiming;
}

void AimingControllerNG::Aiming() {
    if (owner->IsBot()) {
        elapsed += Now::frameTime;
        if (elapsed < aimEverySeconds) return;
        elapsed = 0;
    }
    AimingController::Aiming();
    turretRotationAutoaim = 0;
    if (!owner->IsBot()) IsAutoAimOn() ? AdvanceLock() : ResetAutoaim();
}

// ---- Candidates

void AimingControllerNG::AddCandidates(const Ref<VehicleController>& enemy) {
    const auto add = [&](CheckedVehicle checked, float handicap) {
        checked.sqrDistance = (checked.centerWorldPos - owner->object.Position()).LengthSquared() + handicap;
        checkedVehicles.push_back(checked);
    };

    // Straight ahead, if the gun only has to move up or down.
    CheckedVehicle checked{enemy, enemy->GetEntireAimBounds()};
    const bool inSight = BoundsInSightYZ(checked.bounds, checked.centerWorldPos);
    const Vec3 centreInPlane = checked.centerWorldPos;  // straight ahead, as high and as far as the enemy's, in sight or not
    if (inSight && !owner->IsBot()) NarrowToPartsInSight(checked);
    if (inSight) add(checked, 0);

    // A thumb is less exact than a mouse, so an enemy slightly to the side is tried as if the gun pointed at it. A handicap of one square
    // metre puts this attempt behind the straight one at the same enemy.
    if (owner->IsBot() || !Device::TouchControls() || checked.bounds.Empty()) return;
    const float bearing = Bearing(enemy->object.Position());
    if (std::abs(bearing) >= horizAngle) return;
    checked.centerWorldPos = Vector3Extensions::RotatePointAroundPivot(centreInPlane, TurretPose().position, {0, bearing, 0});
    add(checked, 1);
}

void AimingControllerNG::NarrowToPartsInSight(CheckedVehicle& checked) const {
    Box parts;
    for (auto& collider : checked.vehicle->boundColliders) {
        Vec3 centre;
        if (!collider || !BoundsInSightYZ(collider->Bounds(), centre)) continue;
        parts.Hold(collider->Bounds());
        checked.centerWorldPos = centre;
    }
    if (!parts.Empty()) checked.bounds = parts;
}

float AimingControllerNG::Bearing(Vec3 point) const {
    const Pose turret = TurretPose();
    const Vec3 way = turret.DirectionInside(point - turret.position);
    return std::atan2(way.x, way.z) * Degrees;
}

// ---- The lock

void AimingControllerNG::AdvanceLock() {
    switch (lockingState) {
        case LockingStates::Idle:
            if (!Target()) return;
            lockedTarget = Target();
            lockingElapsed = lockingTime;
            LockingState(LockingStates::Locking);
            break;
        case LockingStates::Locking:
            if (!lockedTarget || lockedTarget != Target()) return ResetAutoaim();
            lockingElapsed -= Now::frameTime;
            if (lockingElapsed > 0) break;
            lockedTargetPosition = lockedTarget->object.World().PointInside(TargetPosition);
            LockingState(LockingStates::Locked);
            break;
        case LockingStates::Locked:  // until the target is gone, or the player turns the turret
            if (!lockedTarget) return ResetAutoaim();
            const float most = owner->TurretRotationSpeed() * Now::frameTime;
            turretRotationAutoaim = Clamp(Bearing(lockedTarget->object.World().Point(lockedTargetPosition)), -most, most);
            break;
    }
    if (lockedTarget && !lockedTarget->IsAvailable()) ResetAutoaim();
}

void AimingControllerNG::LockingState(LockingStates value) {
    const LockingStates before = std::exchange(lockingState, value);
    if (before == value) return;
    if (value == LockingStates::Locked) {
        DT::Log("Target {0} locked", lockedTarget->data->playerId);
        Dispatcher::Send(EventId::TargetLockChanged, LockOn{lockedTarget->data->playerId, true});
    } else if (before == LockingStates::Locked) {
        DT::Log("Target lost");
        Dispatcher::Send(EventId::TargetLockChanged, LockOn{});
    }
}

void AimingControllerNG::ResetAutoaim() {
    LockingState(LockingStates::Idle);
    lockedTarget = {};
}

// The next life begins without a lock.
void AimingControllerNG::OnMyTankRespawned(const Kill& kill) {
    if (kill.victimId == BattleController::MyPlayerId()) ResetAutoaim();
}
