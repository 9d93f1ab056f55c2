#include "game/vehicles/gear/SkidmarksPoint.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/base/VehicleEvents.h"
#include "game/vehicles/gear/ISkidmarksHittable.h"
#include "game/vehicles/gear/Skidmarks.h"
#include "game/world/map/MapParticles.h"

SCENE_CLASS(SkidmarksPoint, Component)

void SkidmarksPoint::WhenWoken() {
    vehicleController = object.GetAbove<VehicleController>();
    if (!vehicleController) return;  // in the hangar, which uses the same model
    skidmarks = Skidmarks::Instance;
    closestWheel = FindClosestWheelOrDefault();
    Dispatcher::Subscribe(EventId::TankKilled, this, &SkidmarksPoint::OnTankKilled);
    Dispatcher::Subscribe(EventId::TankRespawned, this, &SkidmarksPoint::OnTankRespawned);
}

Ref<ISkidmarksHittable> SkidmarksPoint::FindClosestWheelOrDefault() {
    Ref<ISkidmarksHittable> closest;
    float least = INFINITY;
    for (const auto& wheel : vehicleController->object.GetBelow<ISkidmarksHittable>()) {
        const float distance = Distance(wheel.As<Component>()->object.Position(), object.Position());
        if (wheel->HasSkidmarksPoint() || distance >= least) continue;
        closest = wheel;
        least = distance;
    }
    if (closest) closest->HasSkidmarksPoint(true);
    return closest;
}

bool SkidmarksPoint::CheckGroundContact() {
    const auto map = MapParticles::Instance;
    return closestWheel && closestWheel->TryGetGroundTouchHit(hitPoint, hitNormal) && !(map && map->IsInWater(hitPoint));
}

void SkidmarksPoint::Draw() {
    if (skidmarks) lastSkidmarkId = skidmarks->AddSkidMark(hitPoint + hitNormal * GROUND_OFFSET, hitNormal, /*opacity=*/1, lastSkidmarkId);
}

// Ends the mark, also when the tank respawns. Otherwise it would reach from the wreck to the spawn point.
void SkidmarksPoint::OnTankKilled(EventId, EventInfo* info) {
    if (VehicleEvents::IsAbout(PlayerOf(*info), vehicleController)) Chop();
}
