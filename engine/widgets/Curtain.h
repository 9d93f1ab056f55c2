#pragma once

#include <optional>

#include "engine/objects/Component.h"

// Marks its object as covering the whole screen. While it is shown, neither the world nor anything that lower cameras show is drawn, so a
// scene that loads behind it has the device to itself.
class Curtain : public Component {
public:
    static std::optional<int> Highest();  // the order of its camera; none while no curtain is shown

    void WhenEnabled() override;
    void WhenDisabled() override;
};
