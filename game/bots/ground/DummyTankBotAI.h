#pragma once

#include "game/bots/ground/TankBotAI.h"

// Does nothing: the brain of a bot's tank on all devices but the master's, which only show it.
class DummyTankBotAI : public TankBotAI {
public:
    using TankBotAI::TankBotAI;

    void OnStateChange() override {}
    Routine Fire() override { co_return; }

protected:
    Routine PathUpdating() override { co_return; }
    Vec3 FindRandomPointNearPosition(Vec3, int) override { return {}; }
    void Move(bool) override {}
    void Move(float, float) override {}
    bool RotateToWaypoint() override { return false; }
};
