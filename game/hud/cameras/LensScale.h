#pragma once

#include "engine/objects/Component.h"

class LensFlare;

// Dims the lens flare on its object with the distance of the battle camera.
class LensScale : public Component {
public:
    float nearSize = 0.4f, farSize = 0.085f;  // brightness, despite the names
    float maxDistance = 70;                   // metres; beyond that it stays at `farSize`

    void WhenWoken() override;
    void EachFrame() override;

private:
    Ref<LensFlare> lens;
};
