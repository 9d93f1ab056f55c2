#include "game/bots/brain/TutorialBehaviour.h"

#include "game/bots/brain/BotAI.h"
#include "game/bots/brain/BotSettings.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/vehicles/base/VehicleController.h"

float TutorialBehaviour::FindingPosDelay() const {
    return BotSettings::InForce().findingPosDelaysTutorial.RandWithinRange();
}

void TutorialBehaviour::FindTarget() {
    if (!GameData::IsGame(Game::Halvren)) BotAI.Target(myVehicle);  // the learner's
}

// After a hit, a TargetBehaviour goes after the attacker by chance. This one draws twice, and so does it more often.
void TutorialBehaviour::OnDamage(int attackerId) {
    if (GameData::IsGame(Game::Halvren)) return;
    TargetBehaviour::OnDamage(attackerId);
    TryRevenge(attackerId);
}
