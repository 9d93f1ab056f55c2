#pragma once

#include "engine/widgets/ClickableItem.h"

// The on-screen button for a car's hand brake.
class HandBrakeButton : public Component {
public:
    static inline Ref<HandBrakeButton> instance;

    Ref<ClickableItem> btnHandBrake;

    static bool IsPressed() { return instance && instance->btnHandBrake->IsPressed(); }

    void WhenWoken() override { instance = this; }
};
