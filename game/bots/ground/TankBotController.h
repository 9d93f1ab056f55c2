#pragma once

#include "game/bots/ground/TankBotControllerBase.h"

// The bot of the editions with the plain tank.
class TankBotController : public TankBotControllerBase<TankController> {
public:
    void EachFrame() override;
};
