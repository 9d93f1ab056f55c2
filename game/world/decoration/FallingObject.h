#pragma once

#include "engine/objects/Component.h"

// The body on its object stands fast until something hits it hard.
class FallingObject : public Component {
public:
    static constexpr float RELATIVE_VELOCITY_THRESHOLD = 5;  // metres a second
    static constexpr float DEFAULT_MASS = 300;               // kilograms

    void BeforeFirstFrame() override;
    void WhenContactBegins(const Contact& contact) override;
};
