#include "game/hud/radar/MainEnemy.h"

#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/EventInfo.h"

int MainEnemy::Of(EventInfo* secondaryWeaponUsed) {
    const auto launch = SecondaryShot::Of(secondaryWeaponUsed);
    if (!launch) return -1;
    const int me = BattleController::MyPlayerId(), shooter = launch->playerId, target = launch->targetId;
    return shooter == me ? target : target == me ? shooter : -1;
}
