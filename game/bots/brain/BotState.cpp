#include "game/bots/brain/BotState.h"

#include "engine/objects/SceneObject.h"
#include "game/battle/bonuses/BonusItem.h"
#include "game/bots/brain/BotAI.h"

void BotState::OnStart() {
    botAI.OnStateChange();
    if (!Prepare()) return;
    for (const Routine* routine : botAI.Routines()) routine->Resume();
    for (const Routine* routine : paused) routine->Pause();
    botAI.ResetUpdatingRoutine((botAI.*updating)());
}

bool TakingBonusState::Prepare() {
    if (!botAI.ClosestBonus) {
        botAI.ResumeInterruptedOr(botAI.NormalState);
        return false;
    }
    botAI.PositionToMove = botAI.ClosestBonus->object.Position();
    return true;
}
