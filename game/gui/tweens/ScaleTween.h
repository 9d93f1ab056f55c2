#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// Makes a button shrink for a moment when it is pressed or shown. The scene binds it with `down=.#ButtonDown`.
class ScaleTween : public Component {
public:
    Vec3 onDownScale{0.9f, 0.9f, 0.9f};
    float tweenDuration = 0.1f;  // seconds to shrink, and again to grow back; 0: it stays small once it has been shown
    float startDelay = 0;        // seconds

    void ButtonDown();

    void WhenWoken() override;
    void WhenEnabled() override;

private:
    void StartAnimation();
    Routine Pulse();

    Vec3 onUpScale, tweenStartingScale = Vec3::One, tweenTargetScale = Vec3::One;
    bool internalTweenInProgress = false;
};
