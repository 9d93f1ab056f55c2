#pragma once

#include "game/hud/controls/FireButtonBase.h"

// Launches a warplane's guided missile, and blinks while the missile is locked on.
class FireButtonHVR : public FireButtonBase {
public:
    static constexpr float BLINKING_FREQUENCY = 0.4f;  // seconds of each phase

    Colour normalColor, inactiveColor;
    Colour reloadingColor;  // spare: nothing reads it

    void WhenWoken() override;

protected:
    void FireButton_Down() override {}  // it looks the same while it is pressed
    void FireButton_Up() override {}

private:
    void OnSACLOSAimed(const LockOn& lock);
    Routine Blinking();
};
