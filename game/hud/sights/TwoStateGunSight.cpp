#include "game/hud/sights/TwoStateGunSight.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(TwoStateGunSight, GunSightBase)

void TwoStateGunSight::WhenWoken() {
    GunSightBase::WhenWoken();
    Dispatcher::Subscribe(EventId::TargetAimed, this, &TwoStateGunSight::OnTargetAimed);
    State(States::Static);
}

void TwoStateGunSight::State(States value) {
    ShowState(std::exchange(state, value));
}

void TwoStateGunSight::OnTargetAimed(const AimedTarget& aiming) {
    if (aiming.playerId == BattleController::MyPlayerId()) State(aiming.isAimed ? States::Target : States::Static);
}
