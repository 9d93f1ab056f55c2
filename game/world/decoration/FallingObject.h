#pragma once

#include "engine/objects/Component.h"

// Keeps the rigid body on its object in place until something hits it hard.
class FallingObject : public Component {
public:
    static constexpr float RELATIVE_VELOCITY_THRESHOLD = 5;  // metres a second
    static constexpr float DEFAULT_MASS = 300;               // kilograms

    void BeforeFirstFrame() override;
    void WhenContactBegins(const Contact& contact) override;
};
