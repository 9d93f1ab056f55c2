#include "game/bots/ground/TankBotControllerDV.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(TankBotControllerDV, TankControllerDV)

// A bot's frame leaves out TankControllerDV's, which shows this effect for players.
void TankBotControllerDV::EachFrame() {
    ShowRespawnEffectIfNeed();
    TankBotControllerBase::EachFrame();
}
