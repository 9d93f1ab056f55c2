#pragma once

#include "game/vehicles/base/VehicleController.h"

// Stand-in: a car. So far only what its transmission asks of it.
class CarController : public VehicleController {
public:
    virtual bool IsOnGround() = 0;
    virtual bool IsBraking() = 0;
    virtual bool IsHandBraking() = 0;
    virtual bool IsTankTurning() = 0;  // in place
    virtual float JoystickXAxis() = 0;
    virtual float EngineTorque() = 0;
    virtual float HorizontalTransformVelocity() = 0;
};
