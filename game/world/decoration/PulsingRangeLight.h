#pragma once

#include "engine/objects/Component.h"

class Light;

// Lets the reach of the lamp on its object swell and shrink.
class PulsingRangeLight : public Component {
public:
    float minRange = 0, maxRange = 0;
    float speed = 1;  // metres a second

    void WhenWoken() override;
    void EachFrame() override;

private:
    Ref<Light> light;
};
