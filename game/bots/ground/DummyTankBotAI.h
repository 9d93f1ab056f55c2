#pragma once

#include "game/bots/ground/TankBotAI.h"

// The brain of a tank that another player's device runs: it knows the bot's character and does nothing.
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
