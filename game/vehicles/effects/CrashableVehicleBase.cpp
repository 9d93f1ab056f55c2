#include "game/vehicles/effects/CrashableVehicleBase.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/ObjectRenderer.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/effects/CrashTransformVehicle.h"

SCENE_CLASS(CrashableVehicleBase, Component)

CrashableVehicleBase::Home::Home(const Ref<SceneObject>& part) : part(part) {
    if (!part) return;
    parent = part->Parent();
    pose = part->pose;
}

void CrashableVehicleBase::Home::Return() const {
    if (!part) return;
    part->Parent(parent);
    part->pose = pose;
}

void CrashableVehicleBase::WhenWoken() {
    vehicleController = object.Get<VehicleController>();
    crashObject = object.GetFirstBelow<CrashTransformVehicle>(HiddenToo);

    // The battle controller handles deaths first and hides the whole vehicle. Only then is the wreck shown.
    Dispatcher::Subscribe(EventId::TankKilled, this, &CrashableVehicleBase::OnTankKilled);
    if (!crashObject) return DT::LogError(&object, "The vehicle has no wreck");
    wreckHome = Home(&crashObject->object);
    Dispatcher::Subscribe(EventId::TankRespawned, this, &CrashableVehicleBase::OnTankRespawned);
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &CrashableVehicleBase::OnMainTankAppeared);
}

// A vehicle that is replaced after a reconnection disappears without an event, and its wreck would stay for good.
void CrashableVehicleBase::WhenDestroyed() {
    if (crashObject && !crashObject->object.Parent()) crashObject->object.Destroy();
}

bool CrashableVehicleBase::IsAbout(int playerId) const {
    return vehicleController->data && vehicleController->data->playerId == playerId;
}

void CrashableVehicleBase::OnTankKilled(const Kill& kill) {
    if (!IsAbout(kill.victimId)) return;
    if (!crashObject) return TellDeathAnimationDone();

    // From now on the wreck isn't part of the vehicle, neither in the scene's tree nor for physics.
    SceneObject& wreck = crashObject->object;
    wreck.Parent({}, /*keepWorldPose=*/true);
    MiscTools::ChangeLayersRecursively(&wreck, "Default");
    for (auto& part : wreck.GetBelow<ObjectRenderer>(HiddenToo)) part->Enabled(true);
    wreck.Active(true);
    crashObject->Init(vehicleController);
    Crash();
}

void CrashableVehicleBase::TellDeathAnimationDone() {
    if (IsAbout(BattleController::MyPlayerId())) Dispatcher::Send(EventId::DeathAnimationDone);
}

void CrashableVehicleBase::OnTankRespawned(int playerId) {
    if (IsAbout(playerId)) Restore();
}

// The wreck's layer and renderers stay as they are: it is hidden until the next crash, which sets them again.
void CrashableVehicleBase::Restore() {
    if (crashObject) crashObject->object.Active(false);
    wreckHome.Return();
}
