#include "game/bots/ground/TankBotController.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(TankBotController, TankController)

// On the master's device a bot rests while it is destroyed. On the others it goes on following the master, who tells when it is back.
void TankBotController::EachFrame() {
    if (IsAvailable() || !IsMine()) TankBotControllerBase::EachFrame();
}
