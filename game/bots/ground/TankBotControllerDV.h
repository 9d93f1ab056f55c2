#pragma once

#include "game/vehicles/tanks/TankControllerDV.h"

// A tank that the room's master drives by setting its controls. It is in the template of each vehicle that ends in "_bot".
class TankBotControllerDV : public TankControllerDV {
public:
    float throttle = 0, steering = 0;  // -1 to 1: backwards and forwards, left and right
    float turretTurn = 0;              // -1 to 1 of the turret's speed
    bool fire = false;                 // as long as it is set

    float YAxisControl() override { return throttle; }
    float XAxisControl() override { return steering; }
    float TurretAxisControl() override;
    bool FireButtonPressed() override { return fire; }
    void EachFrame() override;
};
