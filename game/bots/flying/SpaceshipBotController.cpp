#include "game/bots/flying/SpaceshipBotController.h"

#include "engine/data/SceneClass.h"
#include "game/world/map/Map.h"

// FlyingBotController, which has no such line, brings spinDamping.
SCENE_CLASS(SpaceshipBotController, SpaceshipController, spinDamping)

float SpaceshipBotController::ThrottleLevelInputAxis() {
    return botAI ? OwnBrain().ThrottleLevelInputLevelInputAxis() : 0;
}

void SpaceshipBotController::UpdateSpeed() {
    IsMine() ? SetMyShipSpeed(ThrottleLevelInputAxis()) : SetOthersShipsSpeed();
    if (accelerationDirection != 0) DrawEngineJets();
}

// Asked only once it is in play, and so has a brain.
void SpaceshipBotController::OnLeavingMap() {
    botAI->PositionToMove = Map::MapCenterPos();
}

void SpaceshipBotController::CopyKindSettings(const SpaceshipController& native) {
    using S = SpaceshipController;
    Copy(native, &S::maxInclineAngle, &S::inclineSmooth, &S::torqueAcceleration, &S::torqueBrake);
    Copy(native, &S::primaryEffects, &S::trailEffects, &S::speedEffect, &S::spawnLens, &S::spawnEffect, &S::sparksEffectTemplate);
}
