#include "game/hud/sights/StaticGunSightMKN.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(StaticGunSightMKN, Component, sprStaticGunSight, activeColor, inactiveColor)

void StaticGunSightMKN::WhenWoken() {
    Dispatcher::Subscribe(EventId::TargetAimed, this, &StaticGunSightMKN::OnTargetAimed);
}

void StaticGunSightMKN::OnTargetAimed(const AimedTarget& aiming) {
    if (aiming.playerId != BattleController::MyPlayerId()) return;
    sprStaticGunSight->colour = aiming.isAimed ? inactiveColor : activeColor;
    sprStaticGunSight->object.Active(!aiming.isAimed);
}
