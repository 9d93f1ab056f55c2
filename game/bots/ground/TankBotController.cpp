#include "game/bots/ground/TankBotController.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(TankBotController, TankController)

// On the master's device, a destroyed bot does nothing. On others it keeps following the master, who decides when it is back.
void TankBotController::EachFrame() {
    if (IsAvailable() || !IsMine()) TankBotControllerBase::EachFrame();
}
