#pragma once

#include <vector>

#include "engine/input/CustomController.h"
#include "engine/objects/Component.h"

namespace Bravik::ScreenControls {
class BaseScreenControl;

// Spare: holds buttons of the touch controller down while fingers rest on buttons of the screen.
class ScreenController : public Component {
public:
    struct Button {
        int inputMapButtonId = 0;
        Ref<BaseScreenControl> guiButton;
    };

    std::vector<Button> buttons;

    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    void InputMap_InputSourceUpdateEvent();

    Ref<CustomController> touchController;
};
}
