#pragma once

#include "engine/objects/Component.h"

class TextMesh;
class TweenAlpha;

// The button that opens the wheel of fortune. It pulses while a spin or a prize is available, and otherwise counts down to the next spin.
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
