#include "game/hud/sights/StaticGunSightMKN.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(StaticGunSightMKN, Component, sprStaticGunSight, activeColor, inactiveColor)

void StaticGunSightMKN::WhenWoken() {
    Dispatcher::Subscribe(EventId::TargetAimed, {this, &StaticGunSightMKN::OnTargetAimed});
}

void StaticGunSightMKN::OnTargetAimed(EventId, EventInfo* info) {
    const auto aiming = AimedTarget::Of(info);
    if (!aiming || aiming->playerId != BattleController::MyPlayerId()) return;
    sprStaticGunSight->colour = aiming->isAimed ? inactiveColor : activeColor;
    sprStaticGunSight->object.Active(!aiming->isAimed);
}
