#pragma once

#include "engine/objects/Component.h"

class TextMesh;
class TweenAlpha;

// The way to the wheel. It pulses while there is a turn or a prize, and else counts down to the next turn.
class ButtonOpenFortunePage : public Component {
public:
    static inline Ref<ButtonOpenFortunePage> Instance;

    Ref<TextMesh> lblTime;
    Ref<TweenAlpha> tweenAlphaScript;

    void OnClick();
    void UpdateElements();

    void WhenWoken() override;
    void WhenEnabled() override { UpdateElements(); }
};
