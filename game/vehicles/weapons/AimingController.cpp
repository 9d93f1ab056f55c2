#include "game/vehicles/weapons/AimingController.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/panels/BattleGUI.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"

constexpr float insideTheEdge = 0.1f;  // metres: a ray at the very top or bottom of a box would only graze it
constexpr float longestReach = 20;     // metres from the middle of a vehicle within which all of it lies

AimingController::AimingController(Ref<VehicleController> owner) : owner(owner) {}

// Metres beside the gun's line that a shot is bent to. A turret is turned exactly; nobody steers a whole spaceship so finely, nor the gun
// of a car that is chasing another.
static float SideReach(const Ref<VehicleController>& owner) {
    return GameData::IsGame(Game::Orvalis | Game::Zentrik) ? owner->HorizAimCapture() : 0;
}

void AimingController::Aiming() {
    if (!owner->ShotPoint()) return;
    CollectAimedVehicles();

    // The nearest one that a shot would reach; its weak spot before the rest of it.
    for (auto& checked : checkedVehicles) {
        Physics::Hit hit;
        const bool critical = CheckVehZoneHit(checked, hit, /*weCheckCrit=*/true, BoundsVertZone::None);
        if (!critical && !CheckBodyHit(checked, hit)) continue;
        CritZoneAimed = critical;
        TargetPosition = hit.point;
        if (owner->IsMain()) BattleGUI::ShowGunSightForWorld(hit.point, hit.distance);
        return Aim(checked.vehicle);
    }
    // The other editions' sights hear by themselves that the target is lost.
    if (owner->IsMain() && GameData::IsGame(Game::Drovane | Game::Quillon | Game::Pemzik | Game::Zentrik)) BattleGUI::HideGunSight();
    Aim({});
}

void AimingController::Aim(const Ref<VehicleController>& vehicle) {
    if (vehicle == Target) return;
    const int me = owner->data->playerId;
    if (const auto old = std::exchange(Target, {})) {
        if (owner->IsMain()) old->IsMarked(false);
        Dispatcher::Send(EventId::TargetAimed, AimedTarget{me, old->data->playerId, false});
    }
    if (!vehicle) return;
    Target = vehicle;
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
    // Most are far to the side, and need no box.
    if (std::abs(owner->ShotPoint()->World().PointInside(enemy->object.Position()).x) > longestReach + SideReach(owner)) return;
    CheckedVehicle checked{enemy, enemy->GetEntireAimBounds(), (enemy->object.Position() - owner->object.Position()).LengthSquared()};
    if (BoundsInSightYZ(checked.bounds, checked.centerWorldPos)) checkedVehicles.push_back(checked);
}

// Whether the gun could point into the box if it turned only up and down, give or take its side reach. The point is straight ahead, as high
// and as far as the box's centre.
bool AimingController::BoundsInSightYZ(const Box& bounds, Vec3& centerWorldPos) const {
    if (bounds.Empty()) return false;
    const Pose gun = owner->ShotPoint()->World();
    Vec3 centre = gun.PointInside(bounds.Centre());
    centre.x = Clamp(centre.x, -SideReach(owner), SideReach(owner));
    centerWorldPos = gun.Point(centre);
    return bounds.Ray(gun.position, centerWorldPos - gun.position);
}

// Beside a tall turret all of these heights may pass over or under the hull, so the parts that the gun is turned to are tried at their own.
bool AimingController::CheckBodyHit(const CheckedVehicle& checked, Physics::Hit& hit) const {
    using enum BoundsVertZone;
    if (std::ranges::any_of(std::array{Center, Bottom, Top},
                            [&](auto zone) { return CheckVehZoneHit(checked, hit, /*weCheckCrit=*/false, zone); }))
        return true;
    const Vec3 gun = owner->ShotPoint()->Position();
    if (hit && hit.distance < Distance(gun, checked.centerWorldPos)) return false;  // something stands before him
    return std::ranges::any_of(checked.vehicle->boundColliders, [&](auto& part) {
        if (!part) return false;
        const Box box = part->Bounds();
        const Vec3 middle{checked.centerWorldPos.x, box.Centre().y, checked.centerWorldPos.z};
        return box.Ray(gun, middle - gun) && CheckHeightHit(checked, middle.y, hit);
    });
}

// A weak spot that stands apart from body and turret is aimed at itself: half way up a tall vehicle is its neck.
static float HeightOfWeakSpot(VehicleController& vehicle, float otherwise) {
    const auto spot = vehicle.CritZones() ? vehicle.CritZones()->Get<Collider>() : Ref<Collider>();
    return spot ? spot->Bounds().Centre().y : otherwise;
}

// With weCheckCrit it looks for the weak spot, in the zone that holds it; that zone counts for nothing else. The last of
// the heights is never taken, since without weCheckCrit nobody asks for the zone None.
bool AimingController::CheckVehZoneHit(const CheckedVehicle& checked, Physics::Hit& hit, bool weCheckCrit, BoundsVertZone zone) const {
    if (weCheckCrit)
        zone = checked.vehicle->CritZonePlace;
    else if (zone == checked.vehicle->CritZonePlace)
        return false;

    const float height = zone == BoundsVertZone::Top      ? checked.bounds.max.y - insideTheEdge
                         : zone == BoundsVertZone::Center ? checked.bounds.Centre().y
                         : zone == BoundsVertZone::Bottom ? checked.bounds.min.y + insideTheEdge
                         : weCheckCrit                    ? HeightOfWeakSpot(*checked.vehicle, checked.centerWorldPos.y)
                                                          : checked.centerWorldPos.y;
    return CheckHeightHit(checked, height, hit) && (!weCheckCrit || hit.collider->object.tag == "CritZone");
}

// Whether a shot at this height would meet the vehicle. The gun reaches only so far up and down.
bool AimingController::CheckHeightHit(const CheckedVehicle& checked, float height, Physics::Hit& hit) const {
    const Pose gun = owner->ShotPoint()->World();
    const Vec3 point{checked.centerWorldPos.x, height, checked.centerWorldPos.z}, direction = (point - gun.position).Normalised();
    if (Dot(gun.rotation.Forward(), direction) < owner->MaxShootAngleCos) return false;
    const float length = std::min(owner->MaxAimDistance(), Distance(gun.position, point) + longestReach);
    hit = Physics::Ray(gun.position, direction, length, owner->hitMask, Physics::Triggers::Ignored);
    return hit && hit.collider->Body() == checked.vehicle->rb;
}
