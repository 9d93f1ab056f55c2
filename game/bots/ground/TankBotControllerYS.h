#pragma once

#include "game/bots/ground/ProjectileTankBotController.h"
#include "game/vehicles/tanks/TankControllerYS.h"

// The bot of the edition Yselle.
class TankBotControllerYS : public ProjectileTankBotController<TankControllerYS> {
public:
    // To ask changes nothing in a player's tank. In a bot's it moves steering and throttle a step nearer to the controls, besides the one
    // that they move in each physics step anyway. The transmission asks as often, so a bot is twice as nimble.
    float XAxisAcceleration() override { return CalcXAxisAcceleration(); }
    float YAxisAcceleration() override { return CalcYAxisAcceleration(); }

    // Spare: nothing calls these.
    void UpdateBotTemplates(const Ref<VehicleController>& nativeController) override;
};
