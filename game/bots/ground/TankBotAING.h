#pragma once

#include "game/bots/ground/TankBotAI.h"

// The brain of Nortage's tanks. They run on wheels, so it keeps them rolling through turns and up slopes.
class TankBotAING : public TankBotAI {
public:
    using TankBotAI::TankBotAI;

    void MyBotUpdate() override;  // the vehicle moves and reloads by itself

protected:
    using TankBotAI::Move;
    void Move(bool forwards) override;
    float BlockedDirection() const override { return 1; }  // always ahead, because it only reverses to get away from a wall there

private:
    float Throttle(Vec3 way) const;
};
