#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// A button's answer to a press, and to being shown: it shrinks for a moment. The scene binds it by `down=.#ButtonDown`.
class ScaleTween : public Component {
public:
    Vec3 onDownScale{0.9f, 0.9f, 0.9f};
    float tweenDuration = 0.1f;  // seconds of shrinking, and again of growing; 0: from its first showing on it stays small
    float startDelay = 0;

    void ButtonDown();

    void WhenWoken() override;
    void WhenEnabled() override;

private:
    void StartAnimation();
    Routine Pulse();

    Vec3 onUpScale, tweenStartingScale = Vec3::One, tweenTargetScale = Vec3::One;
    bool internalTweenInProgress = false;
};
