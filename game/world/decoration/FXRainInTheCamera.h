#pragma once

#include "engine/objects/Component.h"

class ParticleSystem;

// Drops on the camera's glass, the more of them the more it looks north, where all weather comes from.
class FXRainInTheCamera : public Component {
public:
    Ref<ParticleSystem> drops, drippingDrops;
    int maxDrops = 100, minDrops = 5;                // a second
    int maxDrippingDrops = 5, minDrippingDrops = 1;  // at a time

    void EachFrame() override;

private:
    int amountDrops = 0, amountDrippingDrops = 0;  // for the next frame
};
