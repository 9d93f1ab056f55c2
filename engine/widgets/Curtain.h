#pragma once

#include <optional>

#include "engine/objects/Component.h"

// Says that what stands on its object covers the whole screen. While it is shown, neither the world is drawn nor what lower
// cameras show: a scene that loads behind it has the device to itself.
class Curtain : public Component {
public:
    static std::optional<int> Highest();  // the order of its camera; none while no curtain is shown

    void WhenEnabled() override;
    void WhenDisabled() override;
};
