#include "game/vehicles/effects/CrashableVehicleTank.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/ObjectRenderer.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscToolsScene.h"
#include "game/hangar/looks/BodykitController.h"
#include "game/vehicles/tanks/TankController.h"
#include "game/world/map/CrashTransformVehicle.h"

SCENE_CLASS(CrashableVehicleTank, Component)

void CrashableVehicleTank::WhenWoken() {
    tankController = object.Get<TankController>();
    crashObject = object.GetFirstBelow<CrashTransformVehicle>(true);
    if (!crashObject) return DT::LogError(&object, "The tank has no wreck");
    initialParent = crashObject->object.Parent();
    initialPose = crashObject->object.pose;

    // The battle controller hears of deaths first, and hides all of the tank.
    Dispatcher::Subscribe(EventId::TankKilled, {this, &CrashableVehicleTank::OnTankKilled});
    Dispatcher::Subscribe(EventId::TankRespawned, {this, &CrashableVehicleTank::OnTankRespawned});
    Dispatcher::Subscribe(EventId::MainTankAppeared, {this, &CrashableVehicleTank::OnMainTankAppeared});
}

void CrashableVehicleTank::OnTankKilled(EventId id, EventInfo* info) {
    auto* kill = info->As<EventInfo_III>();
    if (!kill || !tankController->data || kill->int1 != tankController->data->playerId) return;
    Crash();
    if (kill->int1 == BattleController::MyPlayerId()) Dispatcher::Send(EventId::DeathAnimationDone);  // the respawn waits for it
}

void CrashableVehicleTank::OnTankRespawned(EventId id, EventInfo* info) {
    auto* player = info->As<EventInfo_I>();
    if (player && tankController->data && player->int1 == tankController->data->playerId) Restore();
}

void CrashableVehicleTank::OnMainTankAppeared() {
    if (tankController->IsMain()) Restore();
}

void CrashableVehicleTank::Crash() {
    if (!crashObject) return;
    SceneObject& wreck = crashObject->object;
    wreck.Parent({}, true);
    if (crashObject->turret) crashObject->turret->pose.rotation = tankController->Turret()->pose.rotation;
    MiscTools::ChangeLayersRecursively(&wreck, "Default");
    for (auto& part : wreck.GetBelow<ObjectRenderer>(true)) part->Enabled(true);
    wreck.Active(true);
    crashObject->Init(tankController);
    ShowSpecialObjects(false);

    constexpr float DESCENDING_DEPTH = 3.5f;
    destination = wreck.Position() - Vec3::Up * DESCENDING_DEPTH;
    isDescending = true;
}

void CrashableVehicleTank::EachFrame() {
    if (!isDescending || !crashObject) return;
    constexpr float DESCENDING_SPEED = 0.33f;
    SceneObject& wreck = crashObject->object;
    wreck.Position(MoveTowards(wreck.Position(), destination, DESCENDING_SPEED * Now::frameTime));
    isDescending = wreck.Position() != destination;
}

void CrashableVehicleTank::Restore() {
    isDescending = false;
    if (!crashObject) return;
    SceneObject& wreck = crashObject->object;
    wreck.Active(false);
    wreck.Parent(initialParent);
    wreck.pose = initialPose;
    if (crashObject->turret)
        crashObject->turret->pose.rotation = {};
    else
        DT::LogWarning(&wreck, "Не навешен CrashTransformVehicle.turret!");
    ShowSpecialObjects(true);
}

void CrashableVehicleTank::ShowSpecialObjects(bool shown) {
    if (tankController->bodykitController)
        MiscTools::SetObjectsActivity(tankController->bodykitController->SpecialObjectTransforms(), shown);
}
