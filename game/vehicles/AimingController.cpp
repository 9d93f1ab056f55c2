#include "game/vehicles/AimingController.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "game/battle/BattleController.h"
#include "game/foundation/Dispatcher.h"
#include "game/hud/BattleGUI.h"
#include "game/vehicles/VehicleController.h"

AimingController::AimingController(Ref<VehicleController> owner) : owner(owner) {}

void AimingController::Aiming() {
    if (!owner->ShotPoint()) return;
    CollectAimedVehicles();

    // The nearest one that a shot would reach; its weak spot before the rest of it.
    for (auto& checked : checkedVehicles) {
        for (auto zone : {Zone::Crit, Zone::Center, Zone::Bottom, Zone::Top}) {
            Physics::Hit hit;
            if (!CheckVehZoneHit(checked, zone, hit)) continue;
            CritZoneAimed = zone == Zone::Crit;
            TargetPosition = hit.point;
            if (owner->IsMain()) BattleGUI::ShowGunSightForWorld(hit.point, hit.distance);
            return Aim(checked.vehicle);
        }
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

bool AimingController::CheckVehZoneHit(const CheckedVehicle& checked, Zone zone, Physics::Hit& hit) const {
    constexpr float inside = 0.1f;  // from the box's edge
    Vec3 point = checked.centerWorldPos;
    if (zone == Zone::Top) point.y = checked.bounds.max.y - inside;
    if (zone == Zone::Bottom) point.y = checked.bounds.min.y + inside;
    if (zone == Zone::Crit) {
        const auto spot = checked.vehicle->CritZones();
        const auto collider = spot ? spot->GetFirstBelow<Collider>() : Ref<Collider>();
        if (!collider) return false;
        point.y = collider->Bounds().Centre().y;
    }

    const Pose gun = owner->ShotPoint()->World();
    const Vec3 direction = (point - gun.position).Normalised();
    if (Dot(gun.rotation.Forward(), direction) < std::cos(owner->MaxShootAngle() * Radians)) return false;

    hit = Physics::Ray(gun.position, direction, owner->MaxAimDistance(), owner->hitMask, Physics::Triggers::Ignored);
    return hit && hit.collider->Body() == checked.vehicle->rb && (zone != Zone::Crit || hit.collider->object.tag == "CritZone");
}
