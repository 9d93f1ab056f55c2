#pragma once

#include "engine/widgets/ClickableItem.h"

// A car's hand brake on the screen.
class HandBrakeButton : public Component {
public:
    static inline Ref<HandBrakeButton> instance;

    Ref<ClickableItem> btnHandBrake;

    static bool IsPressed() { return instance && instance->btnHandBrake->IsPressed(); }

    void WhenWoken() override { instance = this; }
};
