#include "game/spare/OutdatedAiming.h"

#include "engine/math/Maths.h"
#include "engine/physics/Collider.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/VehicleLayers.h"

void OutdatedAiming::Aiming() {
    if (!owner->ShotPoint()) return;
    const AimPointInfo choice = ChooseAimPoint();
    choice.hit ? SetNewAimPointInfo(choice) : owner->ResetGunsight();
}

// Sweeps a tall, thin capsule along the gun. Prefers a weak spot, then the current target, then whatever is nearest.
AimPointInfo OutdatedAiming::ChooseAimPoint() {
    const Pose gun = owner->ShotPoint()->World();
    const Vec3 forward = gun.rotation.Forward(), reach = gun.rotation.Up() * owner->VertAimCapture();
    AimPointInfo kept, nearest;
    for (auto& hit : Physics::CapsuleSweep(gun.position + reach, gun.position - reach, owner->HorizAimCapture(), forward,
                                           owner->MaxAimDistance(), owner->layers->EnemyLayerMask(), Physics::Triggers::Ignored)) {
        AimPointInfo aimPoint;
        if (Dot(forward, (hit.point - gun.position).Normalised()) < owner->MaxShootAngleCos || !CheckHitPoint(hit, aimPoint)) continue;
        if (aimPoint.critZone) return aimPoint;
        if (aimPointInfo.target && aimPoint.hit.collider == aimPointInfo.hit.collider) kept = aimPoint;
        if (!nearest.hit || aimPoint.hit.distance < nearest.hit.distance) nearest = aimPoint;
    }
    return kept.hit ? kept : nearest;
}

// Whether a shot would get through to what the sweep has found, and if so, where to aim.
bool OutdatedAiming::CheckHitPoint(const Physics::Hit& hit, AimPointInfo& aimPoint) {
    const Vec3 gun = owner->ShotPoint()->Position();
    // The first thing in the way of a shot at `at`. The ray ends `beyond` metres behind the hit.
    const auto shoot = [&](Vec3 at, float beyond) {
        return Physics::Ray(gun, (at - gun).Normalised(), hit.distance + beyond, owner->HitMask(), Physics::Triggers::Ignored);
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
    const bool reached = !owner->IsBot() && (shows(bounds.max.y - inside) || shows(bounds.min.y + inside));
    aimPoint = reached ? AimPointInfo(hit.point, hit) : AimPointInfo();
    return reached;
}

void OutdatedAiming::SetNewAimPointInfo(const AimPointInfo& aimPoint) {
    aimPointInfo = aimPoint;
    const auto& [point, hit, vehicle, critZone] = aimPoint;
    if (!vehicle) return;  // the gun points at something else: the sight stays as it is
    if (vehicle != Target()) owner->ResetGunsight();
    TargetPosition = point;
    CritZoneAimed = critZone;
    TargetDistance = hit.distance;
    Aim(vehicle);
}
