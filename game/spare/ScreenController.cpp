#include "game/spare/ScreenController.h"

#include "engine/data/SceneClass.h"
#include "engine/input/InputMap.h"
#include "game/gui/controls/Input.h"
#include "game/spare/BaseScreenControl.h"

namespace Bravik::ScreenControls {
SCENE_RECORD(ScreenController::Button, inputMapButtonId, guiButton)
SCENE_CLASS(ScreenController, Component, buttons)

void ScreenController::WhenEnabled() {
    touchController = Input::TouchController();
    InputMap::InputSourceUpdateEvent += {this, &ScreenController::InputMap_InputSourceUpdateEvent};
}

void ScreenController::WhenDisabled() {
    InputMap::InputSourceUpdateEvent -= {this, &ScreenController::InputMap_InputSourceUpdateEvent};
    if (!touchController) return;
    for (const Button& button : buttons) touchController->SetButtonValueById(button.inputMapButtonId, false);  // nothing else releases it
}

void ScreenController::InputMap_InputSourceUpdateEvent() {
    if (!touchController) return;
    for (const auto& [id, guiButton] : buttons) touchController->SetButtonValueById(id, guiButton && guiButton->IsPressed());
}
}
