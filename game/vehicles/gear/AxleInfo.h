#pragma once

#include <array>

#include "engine/objects/Tracked.h"

class WheelNG;

// Two wheels of a vehicle that drives on wheel colliders, and their settings.
struct AxleInfo {
    Ref<WheelNG> leftWheel, rightWheel;
    bool motor = false, steering = false;
    float steerQualifier = 1;                // its share of the steering angle; below 0 it steers the other way
    bool limitVisualAngle = false;           // the wheel is then shown turned by maxVisualAngle at most, however far it steers
    float maxVisualAngle = 90;               // degrees
    float suspensionHeight = 0.3f;           // metres that its springs travel
    float forwardGrip = 2, sideGrip = 1.5f;  // friction factors along and across the wheel

    std::array<Ref<WheelNG>, 2> Wheels() const { return {leftWheel, rightWheel}; }
};
