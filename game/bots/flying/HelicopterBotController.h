#pragma once

#include "game/bots/flying/DummyHelicopterBotAI.h"
#include "game/bots/flying/FlyingBotController.h"
#include "game/vehicles/flying/HelicopterController.h"

// A helicopter that a brain flies. One trigger fires both gun and missiles, and it launches no flares.
class HelicopterBotController : public FlyingBotController<HelicopterController, HelicopterBotAI, DummyHelicopterBotAI> {
public:
    bool IsRequirePrimaryFire() override { return FireButtonPressed(); }
    bool IsRequireSecondaryFire() override { return FireButtonPressed(); }

    void EachPhysicsStep() override;

protected:
    void CopyKindSettings(const HelicopterController& native) override;  // spare, like its only caller

private:
    void KeepClear();
};
