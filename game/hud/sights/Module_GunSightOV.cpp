#include "game/hud/sights/Module_GunSightOV.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(Module_GunSightOV, TwoStateGunSight, staticGunsight, targetGunsight, innerSprite, outerSprite, innerRotationSpeed,
            outerRotationSpeed)

void Module_GunSightOV::WhenWoken() {
    TwoStateGunSight::WhenWoken();
    Dispatcher::Subscribe(EventId::MyTankRespawned, this, &Module_GunSightOV::OnMyTankRespawned);
    staticGunsight->Active(false);
}

void Module_GunSightOV::EachFrame() {
    TwoStateGunSight::EachFrame();
    if (!BattleController::MyVehicle() || State() != States::Target || !targetGunsight->Active()) return;
    const auto turn = [](Quat& rotation, float speed) { rotation = (rotation * Quat::Euler(0, 0, speed * Now::frameTime)).Normalised(); };
    turn(innerSprite->object.pose.rotation, innerRotationSpeed);
    turn(outerSprite->object.pose.rotation, outerRotationSpeed);
}

void Module_GunSightOV::ShowStaticGunSight(Vec3 worldPoint) {
    if (staticGunsight->Active()) PutMark(*staticGunsight, worldPoint);
}

void Module_GunSightOV::OnMainTankAppeared() {
    TwoStateGunSight::OnMainTankAppeared();
    staticGunsight->Active(true);
}

void Module_GunSightOV::OnOwnVehicleKilled() {
    staticGunsight->Active(false);
    targetGunsight->Active(false);
}
