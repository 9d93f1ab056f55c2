#pragma once

#include "engine/objects/Component.h"

// A car's engine: its torque eases towards what is asked for, and dies down slowly. Torque has the units of speed.
class EngineController : public Component {
public:
    float accelerationRatio = 0.0125f;  // the most that one call of Acceleration changes the torque
    float idleSpeedMultiplier = 8;      // while no torque is asked for, it changes this many times more slowly
    float RequiredTorque = 0, Torque = 0;

    void Acceleration(float requiredTorque);  // once in each step
    void Stop();

    bool IsAccelerating() const;
    bool IsChangingDirection() const;    // a torque of 0 counts as backwards
    float AccelerationProgress() const;  // the load, 0 to 1
};
