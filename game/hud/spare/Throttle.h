#pragma once

#include "engine/objects/Component.h"

// Spare: a throttle of two buttons: faster, slower, or neither.
class Throttle : public Component {
public:
    static inline float AccelerationValue = 0;

    void OnHigherThrottle() { AccelerationValue = 1; }
    void OnLowerThrottle() { AccelerationValue = -1; }
    void OnThrottleBtnRelease() { AccelerationValue = 0; }
};
