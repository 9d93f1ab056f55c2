#include "game/vehicles/weapons/AimingController.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/panels/BattleGUI.h"
#include "game/vehicles/base/VehicleController.h"

AimingController::AimingController(Ref<VehicleController> owner) : owner(owner) {}

void AimingController::Aiming() {
    if (!owner->ShotPoint()) return;
    CollectAimedVehicles();

    // The nearest one that a shot would reach; its weak spot before the rest of it.
    for (auto& checked : checkedVehicles) {
        Physics::Hit hit;
        CritZoneAimed = CheckCritZoneHit(checked, hit);
        if (!CritZoneAimed && !CheckBodyHit(checked, hit)) continue;
        TargetPosition = hit.point;
        if (owner->IsMain()) BattleGUI::ShowGunSightForWorld(hit.point, hit.distance);
        return Aim(checked.vehicle);
    }
    Aim({});
}

void AimingController::Aim(const Ref<VehicleController>& vehicle) {
    if (!vehicle && owner->IsMain()) BattleGUI::HideGunSight();
    if (vehicle == Target) return;
    const int me = owner->data->playerId;
    if (const auto old = std::exchange(Target, {})) {
        if (owner->IsMain()) old->IsMarked(false);
        Dispatcher::Send(EventId::TargetAimed, EventInfo_IIB(me, old->data->playerId, false));
    }
    if (!vehicle) return;
    Target = vehicle;
    Dispatcher::Send(EventId::TargetAimed, EventInfo_IIB(me, vehicle->data->playerId, true));
    if (owner->IsMain()) vehicle->IsMarked(true);
}

void AimingController::CollectAimedVehicles() {
    checkedVehicles.clear();
    const Pose gun = owner->ShotPoint()->World();
    const Vec3 ownPlace = owner->object.Position();
    for (auto& [id, vehicle] : BattleController::allVehicles) {
        if (!vehicle || vehicle == owner || !vehicle->IsAvailable() || VehicleController::AreFriends(owner, vehicle)) continue;
        const Vec3 place = vehicle->object.Position();
        if (Dot(gun.rotation.Forward(), place - gun.position) < 0) continue;
        CheckedVehicle checked{vehicle, vehicle->GetEntireAimBounds(), (place - ownPlace).LengthSquared()};
        if (BoundsInSightYZ(checked.bounds, checked.centerWorldPos)) checkedVehicles.push_back(checked);
    }
    std::ranges::sort(checkedVehicles, std::less(), &CheckedVehicle::sqrDistance);
}

// Whether the gun could point into the box if it turned only up and down. The point is straight ahead, as high and as far
// as the box's centre.
bool AimingController::BoundsInSightYZ(const Box& bounds, Vec3& centerWorldPos) const {
    if (bounds.Empty()) return false;
    const Pose gun = owner->ShotPoint()->World();
    Vec3 centre = gun.PointInside(bounds.Centre());
    centre.x = 0;
    centerWorldPos = gun.Point(centre);
    return bounds.Ray(gun.position, centerWorldPos - gun.position);
}

bool AimingController::CheckCritZoneHit(const CheckedVehicle& checked, Physics::Hit& hit) const {
    const auto spot = checked.vehicle->CritZones();
    const auto collider = spot ? spot->GetFirstBelow<Collider>() : Ref<Collider>();
    return collider && CheckHeightHit(checked, collider->Bounds().Centre().y, hit) && hit.collider->object.tag == "CritZone";
}

// Its middle, its edges, and then what shows between them: who stands behind it is not aimed at.
bool AimingController::CheckBodyHit(const CheckedVehicle& checked, Physics::Hit& hit) const {
    constexpr float inside = 0.1f;  // from the box's edge
    const float bottom = checked.bounds.min.y + inside, top = checked.bounds.max.y - inside;
    return std::ranges::any_of(std::array{0.5f, 0.f, 1.f, 0.25f, 0.75f, 0.125f, 0.375f, 0.625f, 0.875f},
                               [&](float share) { return CheckHeightHit(checked, Lerp(bottom, top, share), hit); });
}

// Whether a shot at this height would meet the vehicle. The gun reaches only so far up and down.
bool AimingController::CheckHeightHit(const CheckedVehicle& checked, float height, Physics::Hit& hit) const {
    const Pose gun = owner->ShotPoint()->World();
    const Vec3 point{checked.centerWorldPos.x, height, checked.centerWorldPos.z}, direction = (point - gun.position).Normalised();
    if (Dot(gun.rotation.Forward(), direction) < std::cos(owner->MaxShootAngle() * Radians)) return false;
    hit = Physics::Ray(gun.position, direction, owner->MaxAimDistance(), owner->hitMask, Physics::Triggers::Ignored);
    return hit && hit.collider->Body() == checked.vehicle->rb;
}
