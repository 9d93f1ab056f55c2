#include "game/vehicles/weapons/AimingController.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/vehicles/base/VehicleController.h"

constexpr float insideTheEdge = 0.1f;  // metres: a ray at the very top or bottom of a box would only graze it
constexpr float longestReach = 20;     // metres; no part of a vehicle is farther from its middle

AimPointInfo::AimPointInfo(Vec3 point, const Physics::Hit& hit) : point(point), hit(hit) {
    VehicleController::TryGetHitTarget(hit, target);
    critZone = hit && hit.collider->object.tag == "CritZone";
}

void AimingController::Aiming() {
    if (!owner->ShotPoint()) return;
    CollectAimedVehicles();

    // The nearest vehicle that a shot would reach. Its weak spot is tried first.
    for (auto& checked : checkedVehicles) {
        Physics::Hit hit;
        const bool critical = CheckVehZoneHit(checked, hit, /*weCheckCrit=*/true, BoundsVertZone::None);
        if (!critical && !CheckBodyHit(checked, hit)) continue;
        CritZoneAimed = critical;
        TargetPosition = hit.point;
        TargetDistance = hit.distance;
        return Aim(checked.vehicle);
    }
    Aim({});
}

void AimingController::Aim(const Ref<VehicleController>& vehicle) {
    if (vehicle == target) return;
    const int me = owner->data->playerId;
    if (const auto old = std::exchange(target, {})) {
        if (owner->IsMain()) old->IsMarked(false);
        Dispatcher::Send(EventId::TargetAimed, AimedTarget{me, old->data->playerId, false});
    }
    if (!vehicle) return;
    target = vehicle;
    Dispatcher::Send(EventId::TargetAimed, AimedTarget{me, vehicle->data->playerId, true});
    if (owner->IsMain()) vehicle->IsMarked(true);
}

Pose AimingController::TurretPose() const {
    return (owner->Turret() ? owner->Turret() : owner->ShotPoint())->World();
}

void AimingController::CollectAimedVehicles() {
    checkedVehicles.clear();
    const Pose turret = TurretPose();
    for (auto& [id, vehicle] : BattleController::allVehicles) {
        if (!vehicle || vehicle == owner || !vehicle->IsAvailable() || VehicleController::AreFriends(owner, vehicle)) continue;
        if (Dot(turret.rotation.Forward(), vehicle->object.Position() - turret.position) >= 0) AddCandidates(vehicle);
    }
    std::ranges::sort(checkedVehicles, std::less(), &CheckedVehicle::sqrDistance);
}

void AimingController::AddCandidates(const Ref<VehicleController>& enemy) {
    // Most enemies are far to the side, and need no box.
    if (std::abs(owner->ShotPoint()->World().PointInside(enemy->object.Position()).x) > longestReach + sideReach) return;
    CheckedVehicle checked{enemy, enemy->GetEntireAimBounds(), (enemy->object.Position() - owner->object.Position()).LengthSquared()};
    if (BoundsInSightYZ(checked.bounds, checked.centerWorldPos)) checkedVehicles.push_back(checked);
}

// Whether the gun would point into the box if it moved only up and down, within its side reach. `centerWorldPos` is then straight ahead, as
// high and as far away as the centre of the box.
bool AimingController::BoundsInSightYZ(const Box& bounds, Vec3& centerWorldPos) const {
    if (bounds.Empty()) return false;
    const Pose gun = owner->ShotPoint()->World();
    Vec3 centre = gun.PointInside(bounds.Centre());
    centre.x = Clamp(centre.x, -sideReach, sideReach);
    centerWorldPos = gun.Point(centre);
    return bounds.Ray(gun.position, centerWorldPos - gun.position);
}

// Next to a tall turret, all three heights may miss the hull. So the parts in front of the gun are also tried at their own heights.
bool AimingController::CheckBodyHit(const CheckedVehicle& checked, Physics::Hit& hit) const {
    using enum BoundsVertZone;
    if (std::ranges::any_of(std::array{Center, Bottom, Top},
                            [&](auto zone) { return CheckVehZoneHit(checked, hit, /*weCheckCrit=*/false, zone); }))
        return true;
    const Vec3 gun = owner->ShotPoint()->Position();
    if (hit && hit.distance < Distance(gun, checked.centerWorldPos)) return false;  // the last of these rays met something nearer
    return std::ranges::any_of(checked.vehicle->boundColliders, [&](auto& part) {
        if (!part) return false;
        const Box box = part->Bounds();
        const Vec3 middle{checked.centerWorldPos.x, box.Centre().y, checked.centerWorldPos.z};
        return box.Ray(gun, middle - gun) && CheckHeightHit(checked, middle.y, hit);
    });
}

// A weak spot that is separate from body and turret is aimed at directly, because halfway up a tall vehicle is only its neck.
static float HeightOfWeakSpot(VehicleController& vehicle, float otherwise) {
    const auto spot = vehicle.CritZones() ? vehicle.CritZones()->Get<Collider>() : Ref<Collider>();
    return spot ? spot->Bounds().Centre().y : otherwise;
}

// With `weCheckCrit` it looks for the weak spot in its own zone, which is None if the spot is separate. Otherwise it skips that zone.
bool AimingController::CheckVehZoneHit(const CheckedVehicle& checked, Physics::Hit& hit, bool weCheckCrit, BoundsVertZone zone) const {
    if (weCheckCrit)
        zone = checked.vehicle->CritZonePlace;
    else if (zone == checked.vehicle->CritZonePlace)
        return false;

    const float height = zone == BoundsVertZone::Top      ? checked.bounds.max.y - insideTheEdge
                         : zone == BoundsVertZone::Center ? checked.bounds.Centre().y
                         : zone == BoundsVertZone::Bottom ? checked.bounds.min.y + insideTheEdge
                         : weCheckCrit                    ? HeightOfWeakSpot(*checked.vehicle, checked.centerWorldPos.y)
                                                          : checked.centerWorldPos.y;  // never used: only `weCheckCrit` meets None
    return CheckHeightHit(checked, height, hit) && (!weCheckCrit || hit.collider->object.tag == "CritZone");
}

// Whether a shot at this height would hit the vehicle. The gun can only aim so far up and down.
bool AimingController::CheckHeightHit(const CheckedVehicle& checked, float height, Physics::Hit& hit) const {
    const Pose gun = owner->ShotPoint()->World();
    const Vec3 point{checked.centerWorldPos.x, height, checked.centerWorldPos.z}, direction = (point - gun.position).Normalised();
    if (Dot(gun.rotation.Forward(), direction) < owner->MaxShootAngleCos) return false;
    const float length = std::min(owner->MaxAimDistance(), Distance(gun.position, point) + longestReach);
    hit = Physics::Ray(gun.position, direction, length, owner->HitMask(), Physics::Triggers::Ignored);
    return hit && hit.collider->Body() == checked.vehicle->rb;
}
