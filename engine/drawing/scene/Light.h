#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// The sun, which shines along its object's z axis, or a lamp, which lights everything near it.
class Light : public Component {
public:
    Colour colour = {1, 0.93f, 0.83f, 1};
    float intensity = 1.15f;
    float range = 0;  // how far a lamp reaches; 0: the sun

    void WhenEnabled() override;
    void WhenDisabled() override;

    static std::vector<Light*>& All();  // the shown ones
};
