#include "game/hud/sights/GunSightCircle.h"

#include "engine/data/SceneClass.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/hud/sights/GunSightBase.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(GunSightCircle, Component, circle)

void GunSightCircle::EachFrameLate() {
    // 1. On a target, the sight's own mark replaces the circle.
    const auto vehicle = BattleController::MyVehicle();
    circle->Enabled(vehicle && vehicle->IsAvailable() && !vehicle->TargetAimed());
    if (!circle->Enabled()) return;

    // 2. Put it where the shell would hit.
    const Vec3 gun = vehicle->ShotPoint()->Position(), ahead = vehicle->CannonEnd()->Rotation().Forward();
    const auto hit = Physics::Ray(gun, ahead, vehicle->MaxAimDistance(), vehicle->HitMask());
    GunSightBase::GlideMark(circle->object, gun + ahead * (hit ? hit.distance : vehicle->MaxAimDistance()));
}
