#include "game/bots/brain/FighterBehaviour.h"

#include "game/bots/brain/BotAI.h"
#include "game/bots/brain/BotSettings.h"
#include "game/vehicles/base/VehicleController.h"

float FighterBehaviour::FindingTargetDelay() const {
    return BotSettings::InForce().findingTargetDelaysFighter.RandWithinRange();
}

float FighterBehaviour::FindingPosDelay() const {
    return BotSettings::InForce().findingPosDelaysFighter.RandWithinRange();
}

// Both searches look among the same enemies, so the second one finds nobody either. It only clears BotAI.ClosestEnemyVehicle.
void FighterBehaviour::FindTarget() {
    const auto weakest = BotAI.FindWeakestEnemyVehicle();
    BotAI.Target(weakest ? weakest : BotAI.GetClosestEnemyVehicle());
}
