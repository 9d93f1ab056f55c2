#pragma once

#include "game/bots/flying/AircraftBotAI.h"
#include "game/bots/flying/FlyingBotController.h"
#include "game/vehicles/flying/AircraftController.h"

// The bot of the warplane editions. Its gun fires only when its brain decides, and its missiles take long to lock on.
class AircraftBotController : public FlyingBotController<AircraftController, AircraftBotAI, DummyAircraftBotAi> {
public:
    static constexpr float MISSILE_AIMING_DURATION_MULTIPLIER = 3;
    static constexpr float STABILIZATION_INPUT_THRESHOLD = 0.2f;  // a brain's stick is never quite at rest

    bool IsRequirePrimaryFire() override { return FireButtonPressed(); }
    float ThrottleLevelInputAxis() override;
    float MissileAimingDuration() const override;
    float StabilizationInputThreshold() const override { return STABILIZATION_INPUT_THRESHOLD; }

protected:
    void UpdateSpeed() override;
    void OnLeavingMap() override;
    void CopyKindSettings(const AircraftController& native) override;  // spare, like its only caller
};
