#include "game/gui/controls/InputWrapper.h"

#include "engine/data/SceneClass.h"
#include "game/gui/controls/Input.h"

SCENE_CLASS(InputWrapper, Component)

void InputWrapper::ButtonInteraction::RegisterInteraction() {
    const bool again = MultipleClicksCount > 0 && Now::time - lastInteractedTime <= MULTIPLE_CLICK_RATE;
    MultipleClicksCount = again ? MultipleClicksCount + 1 : 1;
    lastInteractedTime = Now::time;
}

InputWrapper::ButtonInteraction& InputWrapper::GetInteraction(const std::string& action) {
    ButtonInteraction& interaction = buttonInteractions[action];
    interaction.RegisterInteraction();
    return interaction;
}

bool InputWrapper::GetButtonDown(const std::string& action, int times) {
    return instance && Bravik::Input::GetButtonDown(action) && instance->GetInteraction(action).MultipleClicksCount >= times;
}
