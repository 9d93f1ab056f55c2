#pragma once

#include "game/bots/ground/ProjectileTankBotController.h"
#include "game/vehicles/tanks/TankControllerYS.h"

// The bot of the edition Yselle.
class TankBotControllerYS : public ProjectileTankBotController<TankControllerYS> {
public:
    // Each call moves steering and throttle one step nearer to the controls. The transmission calls them too, so a bot is twice as nimble
    // as a player.
    float XAxisAcceleration() override { return CalcXAxisAcceleration(); }
    float YAxisAcceleration() override { return CalcYAxisAcceleration(); }

    // Spare: nothing calls these.
    void UpdateBotTemplates(const Ref<VehicleController>& nativeController) override;
};
