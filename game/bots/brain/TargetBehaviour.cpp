#include "game/bots/brain/TargetBehaviour.h"

#include "game/battle/course/BattleController.h"
#include "game/bots/brain/BotAI.h"
#include "game/bots/brain/BotSettings.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/vehicles/base/VehicleController.h"

float TargetBehaviour::FindingTargetDelay() const {
    return BotSettings::InForce().findingTargetDelaysTarget.RandWithinRange();
}

float TargetBehaviour::FindingPosDelay() const {
    return BotSettings::InForce().findingPosDelaysTarget.RandWithinRange();
}

void TargetBehaviour::OnDamage(int attackerId) {
    BotBehaviour::OnDamage(attackerId);
    TryRevenge(attackerId);
}

void TargetBehaviour::TryRevenge(int attackerId) {
    const bool isAngry = float(MiscTools::RandomBelow(100)) < BotSettings::InForce().targetBotRevengeChance;
    if (isAngry && !BotAI.IsIn(BotAI.RevengeState)) TakeRevenge(BattleController::Vehicle(attackerId));
}
