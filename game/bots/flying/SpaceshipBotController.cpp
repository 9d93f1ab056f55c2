#include "game/bots/flying/SpaceshipBotController.h"

#include "engine/data/SceneClass.h"
#include "game/world/map/Map.h"

// `spinDamping` belongs to FlyingBotController, which is a class template and has no such line.
SCENE_CLASS(SpaceshipBotController, SpaceshipController, spinDamping)

float SpaceshipBotController::ThrottleLevelInputAxis() {
    return botAI ? OwnBrain().ThrottleLevelInputLevelInputAxis() : 0;
}

void SpaceshipBotController::UpdateSpeed() {
    IsMine() ? SetMyShipSpeed(ThrottleLevelInputAxis()) : SetOthersShipsSpeed();
    if (accelerationDirection != 0) DrawEngineJets();
}

// Called only while the bot is in play, when it has a brain.
void SpaceshipBotController::OnLeavingMap() {
    botAI->PositionToMove = Map::MapCenterPos();
}

void SpaceshipBotController::CopyKindSettings(const SpaceshipController& native) {
    using S = SpaceshipController;
    Copy(native, &S::maxInclineAngle, &S::inclineSmooth, &S::torqueAcceleration, &S::torqueBrake);
    Copy(native, &S::primaryEffects, &S::trailEffects, &S::speedEffect, &S::spawnLens, &S::spawnEffect, &S::sparksEffectTemplate);
}
