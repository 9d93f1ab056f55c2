#pragma once

#include "engine/objects/Component.h"

// Spare: a throttle with two buttons, for faster and slower.
class Throttle : public Component {
public:
    static inline float AccelerationValue = 0;

    void OnHigherThrottle() { AccelerationValue = 1; }
    void OnLowerThrottle() { AccelerationValue = -1; }
    void OnThrottleBtnRelease() { AccelerationValue = 0; }
};
