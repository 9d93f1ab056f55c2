#pragma once

#include "engine/objects/Component.h"

class LensFlare;

// Dims the glare on its object with the battle camera's distance.
class LensScale : public Component {
public:
    float nearSize = 0.4f, farSize = 0.085f;  // brightness, in spite of the names
    float maxDistance = 70;                   // metres, from which it stays at `farSize`

    void WhenWoken() override;
    void EachFrame() override;

private:
    Ref<LensFlare> lens;
};
