#pragma once

#include "game/bots/flying/FlyingBotController.h"
#include "game/bots/flying/SpaceshipBotAI.h"
#include "game/vehicles/flying/SpaceshipController.h"

// The bot of the spaceship edition, which has bots only in its tutorial.
class SpaceshipBotController : public FlyingBotController<SpaceshipController, SpaceshipBotAI, DummySpaceshipBotAI> {
public:
    float ThrottleLevelInputAxis() override;

protected:
    void UpdateSpeed() override;
    void OnLeavingMap() override;
    void CopyKindSettings(const SpaceshipController& native) override;  // spare, like its only caller
};
