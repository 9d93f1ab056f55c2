#pragma once

#include "game/bots/ground/ProjectileTankBotController.h"
#include "game/vehicles/tanks/TankControllerYS.h"

// The bot of the edition Yselle.
class TankBotControllerYS : public ProjectileTankBotController<TankControllerYS> {
public:
    // In a player's tank, these only return a value. In a bot's tank, each call also moves steering or throttle one step towards the
    // controls. Every tank makes one such step in each physics step. A bot makes more, and so is more nimble: its transmission asks for the
    // steering, and its brain calls MovePlayer.
    float XAxisAcceleration() override { return CalcXAxisAcceleration(); }
    float YAxisAcceleration() override { return CalcYAxisAcceleration(); }

    // Spare: nothing calls these.
    void UpdateBotTemplates(const Ref<VehicleController>& nativeController) override;
};
