#pragma once

#include "game/gui/windows/WaitingIndicatorBase.h"

// Turns in steps, like the hand of a clock, and ignores `circleSpeed`.
class WaitingIndicatorMK : public WaitingIndicatorBase {
public:
    float rotateSmoothlyPause = 0.1f;  // seconds
    float rotateSmoothlyAngle = -18;   // degrees

    void EachPhysicsStep() override;

private:
    float pause = 0;
};
