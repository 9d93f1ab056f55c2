#pragma once

#include "engine/objects/Component.h"

// Its body stands fast until something hits it hard.
class FallingObject : public Component {
public:
    static constexpr float RELATIVE_VELOCITY_THRESHOLD = 5;  // metres a second
    static constexpr float DEFAULT_MASS = 300;

    void BeforeFirstFrame() override;
    void WhenContactBegins(const Contact& contact) override;
};
