#include "game/hud/damage/AttackDirectionIndicatorMultiManager.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/damage/AttackDirectionIndicatorMulti.h"

SCENE_CLASS(AttackDirectionIndicatorMultiManager, Component, indicators)

void AttackDirectionIndicatorMultiManager::WhenWoken() {
    Dispatcher::Subscribe(EventId::TankDamageApplied, this, &AttackDirectionIndicatorMultiManager::DetermineAtackDirectrion);
}

void AttackDirectionIndicatorMultiManager::DetermineAtackDirectrion(const AppliedDamage& hit) {
    const auto attacker = hit.IsToOwnVehicle() ? BattleController::Vehicle(hit.attackerId) : nullptr;
    if (!attacker) return;
    for (const auto& indicator : indicators)
        if (indicator->CheckAvailability(attacker)) return indicator->Indicate(attacker, hit.damage);
}
