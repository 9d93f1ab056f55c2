#pragma once

#include "game/bots/ground/TankBotControllerBase.h"
#include "game/vehicles/tanks/TankControllerDV.h"

// The bot of the edition Drovane.
class TankBotControllerDV : public TankBotControllerBase<TankControllerDV> {
public:
    void EachFrame() override;
};
