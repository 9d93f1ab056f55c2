#include "game/bots/brain/AgressorBehaviour.h"

#include "game/bots/brain/BotAI.h"
#include "game/bots/brain/BotSettings.h"
#include "game/vehicles/base/VehicleController.h"

float AgressorBehaviour::FindingTargetDelay() const {
    return BotSettings::InForce().findingTargetDelaysAgressor.RandWithinRange();
}

float AgressorBehaviour::FindingPosDelay() const {
    return BotSettings::InForce().findingPosDelaysAgressor.RandWithinRange();
}

void AgressorBehaviour::FindTarget() {
    if (!BotAI.Target()) BotAI.Target(BotAI.ClosestEnemyVehicle);  // BotAI keeps that up to date
}
