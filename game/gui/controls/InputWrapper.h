#pragma once

#include <map>
#include <string>

#include "engine/objects/Component.h"

// Counts quick presses of the same action. Each scene that needs it has its own.
class InputWrapper : public Component {
public:
    static constexpr float MULTIPLE_CLICK_RATE = 0.25f;  // seconds between presses that belong together

    struct ButtonInteraction {
        double lastInteractedTime = 0;
        int MultipleClicksCount = 0;

        void RegisterInteraction();
    };

    static inline Ref<InputWrapper> instance;

    // Whether the action was pressed in this frame, for at least the `times`-th time in quick succession. Call this only once a frame,
    // because every call counts the press.
    static bool GetButtonDown(const std::string& action, int times);
    ButtonInteraction& GetInteraction(const std::string& action);  // counts a press

    void WhenWoken() override { instance = this; }

private:
    std::map<std::string, ButtonInteraction> buttonInteractions;
};
