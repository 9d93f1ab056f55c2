#pragma once

#include "engine/objects/Component.h"

class Light;

// Makes the range of the light on its object grow and shrink.
class PulsingRangeLight : public Component {
public:
    float minRange = 0, maxRange = 0;
    float speed = 1;  // metres a second

    void WhenWoken() override;
    void EachFrame() override;

private:
    Ref<Light> light;
};
