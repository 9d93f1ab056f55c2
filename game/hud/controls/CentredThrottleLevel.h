#pragma once

#include "game/hud/controls/ThrottleLevel.h"

// A throttle for climbing and sinking. It runs from -1 to 1 and glides back to the middle when released. Thumb and filler start in the
// middle of the bar.
class CentredThrottleLevel : public ThrottleLevel {
protected:
    static constexpr float FACTOR = 2;  // the middle is at the bar's height divided by this

    float MaxFillerSize() const override { return MaxThumbPosition() / FACTOR; }
    void ResetThumbPosition() override;
    void SetupFiller() override;
    void UpdateFiller() override;
    void UpdateValue() override;
    void CalcThumbAndBarReleased() override;
};
