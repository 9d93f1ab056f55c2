#include "game/hud/radar/MainEnemy.h"

#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"

int MainEnemy::Of(const SecondaryShot& shot) {
    const int me = BattleController::MyPlayerId(), shooter = shot.playerId, target = shot.targetId;
    return shooter == me ? target : target == me ? shooter : -1;
}
