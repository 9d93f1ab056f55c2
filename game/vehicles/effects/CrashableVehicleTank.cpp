#include "game/vehicles/effects/CrashableVehicleTank.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/effects/CrashTransformVehicle.h"
#include "game/vehicles/looks/BodykitController.h"

SCENE_CLASS(CrashableVehicleTank, CrashableVehicleBase)

// The wrecks of other tanks stay when the player appears.
void CrashableVehicleTank::OnMainTankAppeared() {
    if (vehicleController->IsMain()) Restore();
}

void CrashableVehicleTank::Crash() {
    if (crashObject->turret) crashObject->turret->pose.rotation = vehicleController->Turret()->pose.rotation;
    ShowSpecialObjects(false);

    constexpr float DESCENDING_DEPTH = 3.5f;  // metres
    destination = crashObject->object.Position() - Vec3::Up * DESCENDING_DEPTH;
    isDescending = true;
    TellDeathAnimationDone();  // at once, so that the player doesn't wait for the wreck to sink
}

void CrashableVehicleTank::EachFrame() {
    if (!isDescending || !crashObject) return;
    constexpr float DESCENDING_SPEED = 0.33f;  // metres a second
    SceneObject& wreck = crashObject->object;
    wreck.Position(MoveTowards(wreck.Position(), destination, DESCENDING_SPEED * Now::frameTime));
    isDescending = wreck.Position() != destination;
}

void CrashableVehicleTank::Restore() {
    isDescending = false;
    if (!crashObject) return;
    CrashableVehicleBase::Restore();
    if (crashObject->turret)
        crashObject->turret->pose.rotation = {};
    else
        DT::LogWarning(&crashObject->object, "Не навешен CrashTransformVehicle.turret!");  // it isn't set
    ShowSpecialObjects(true);
}

void CrashableVehicleTank::ShowSpecialObjects(bool shown) {
    if (const auto bodykit = vehicleController->bodykitController) MiscTools::SetObjectsActivity(bodykit->SpecialObjectTransforms(), shown);
}
