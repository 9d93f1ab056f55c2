#include "game/bots/brain/FighterBehaviour.h"

#include "game/bots/brain/BotAI.h"
#include "game/bots/brain/BotSettings.h"
#include "game/vehicles/base/VehicleController.h"

float FighterBehaviour::FindingTargetDelay() {
    return BotSettings::InForce().findingTargetDelaysFighter.RandWithinRange();
}

float FighterBehaviour::FindingPosDelay() {
    return BotSettings::InForce().findingPosDelaysFighter.RandWithinRange();
}

// Where there is no weakest enemy there is no closest one either: then it has no target, and forgets who was the closest.
void FighterBehaviour::FindTarget() {
    const auto weakest = BotAI.FindWeakestEnemyVehicle();
    BotAI.Target(weakest ? weakest : BotAI.GetClosestEnemyVehicle());
}
