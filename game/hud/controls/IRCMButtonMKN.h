#pragma once

#include "game/hud/controls/FireButtonBase.h"

// The helicopter's button for flares. It blinks while a missile is coming and a flare is ready.
class IRCMButtonMKN : public FireButtonBase {
public:
    static constexpr float BLINKING_FREQUENCY = 0.1f;  // seconds of each phase

    Ref<TextMesh> lblTimer;
    Ref<BaseSprite> sprIRCMIcon, sprBg;
    Ref<SceneObject> additionalElementsWrapper;  // shown in the bright phase
    Colour normalColor, inactiveColor, alertColor, pushedColor;

    void WhenWoken() override;
    void WhenEnabled() override;
    void EachFrame() override;
    void WhenDisabled() override;

protected:
    void FireButton_Down() override;
    void FireButton_Up() override;

private:
    void OnLaunchRequired(bool isRequired);
    void Rest();
    void ShowPhase(bool bright);
    Routine Blinking();

    bool ircmLaunchRequired = false;  // as last reported; a launch ends the blinking, but doesn't change this
};
