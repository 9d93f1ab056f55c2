#pragma once

#include <vector>

#include "engine/input/CustomController.h"
#include "engine/objects/Component.h"

namespace Bravik::ScreenControls {
class BaseScreenControl;

// Spare: holds down buttons of the touch controller while fingers rest on on-screen buttons.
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
