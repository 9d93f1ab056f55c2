#pragma once

#include "engine/objects/Component.h"

class LabelLocalizationAgent;

// A button of the main menu that switches between window and full screen. Phones have no windows.
class Fullscreen : public Component {
public:
    Ref<LabelLocalizationAgent> fullscreenLabelAgent;

    void ChangeState();
    void GoWindow();
    void GoFullscreen();

    void WhenWoken() override;

private:
    void UpdateButtonState();
    void WindowModeChanged();
};
