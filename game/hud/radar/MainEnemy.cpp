#include "game/hud/radar/MainEnemy.h"

#include "game/battle/course/BattleController.h"
#include "game/foundation/events/EventInfo.h"

int MainEnemy::Of(EventInfo* secondaryWeaponUsed) {
    const auto* launch = secondaryWeaponUsed->As<EventInfo_IIIV>();
    if (!launch) return -1;
    const int me = BattleController::MyPlayerId(), shooter = launch->int1, target = launch->int3;
    return shooter == me ? target : target == me ? shooter : -1;
}
