#include "game/bots/ground/TankBotControllerDV.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(TankBotControllerDV, TankControllerDV)

// Bots don't call TankControllerDV::EachFrame, which shows this effect for players.
void TankBotControllerDV::EachFrame() {
    ShowRespawnEffectIfNeed();
    TankBotControllerBase::EachFrame();
}
