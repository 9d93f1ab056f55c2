#include "game/vehicles/effects/CrashableVehicleSpaceship.h"

#include "engine/animation/Animation.h"
#include "engine/data/SceneClass.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/effects/CrashTransformVehicle.h"

SCENE_CLASS(CrashableVehicleSpaceship, CrashableVehicleBase, animation)

void CrashableVehicleSpaceship::Crash() {
    crashObject->object.Position(object.Position());
    animation->Play();
    isCrashStarted = true;
}

void CrashableVehicleSpaceship::EachFrame() {
    if (!isCrashStarted || !crashObject) return;
    if (vehicleController->IsMine()) object.Position(crashObject->object.Position());  // the camera follows the hidden ship
    if (animation->IsPlaying()) return;
    Restore();
    TellDeathAnimationDone();
}

void CrashableVehicleSpaceship::Restore() {
    isCrashStarted = false;
    CrashableVehicleBase::Restore();
    if (animation) animation->Stop();  // ships without one are restored, too
}
