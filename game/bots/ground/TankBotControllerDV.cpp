#include "game/bots/ground/TankBotControllerDV.h"

#include "engine/data/SceneClass.h"

SCENE_CLASS(TankBotControllerDV, TankControllerDV)

void TankBotControllerDV::EachFrame() {
    ShowRespawnEffectIfNeed();
    TankBotControllerBase::EachFrame();
}
