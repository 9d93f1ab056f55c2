#include "game/hud/sights/GunSightCircle.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/hud/sights/GunSightBase.h"
#include "game/link/texts/Localizer.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(GunSightCircle, Component, circle, lblDistance)

// After the camera has moved, since the circle stands still on what it shows.
void GunSightCircle::EachFrameLate() {
    // 1. On a target the sight's own mark takes its place.
    const auto vehicle = BattleController::MyVehicle();
    const bool inPlay = vehicle && vehicle->IsAvailable();
    lblDistance->Enabled(inPlay);
    circle->Enabled(inPlay && !vehicle->TargetAimed());
    if (!inPlay) return;

    // 2. Where the shell would end.
    const Vec3 gun = vehicle->ShotPoint()->Position(), ahead = vehicle->CannonEnd()->Rotation().Forward();
    Vec3 point = vehicle->TargetAimed() ? vehicle->TargetPosition() : gun + ahead * vehicle->MaxAimDistance();
    if (!vehicle->TargetAimed())
        if (const auto hit = Physics::Ray(gun, ahead, vehicle->MaxAimDistance(), vehicle->hitMask)) point = gun + ahead * hit.distance;

    GunSightBase::MoveMark(circle->object, point);
    if (const int metres = RoundToInt(Distance(gun, point)); metres != std::exchange(shownMetres, metres))
        lblDistance->text = Localizer::GetText("lblMetres", {std::to_string(metres)});
}
