#include "game/bots/ground/TankBotController.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(TankBotController, TankController)

// The master's bot rests while it is destroyed. Elsewhere it goes on following its owner, who tells when it is back.
void TankBotController::EachFrame() {
    if (IsAvailable() || !IsMine()) TankBotControllerBase::EachFrame();
}
