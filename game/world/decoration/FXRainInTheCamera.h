#pragma once

#include "engine/objects/Component.h"

class ParticleSystem;

// Raindrops on the camera's glass. The more the camera faces north, where all weather comes from, the more drops there are.
class FXRainInTheCamera : public Component {
public:
    Ref<ParticleSystem> drops, drippingDrops;
    int maxDrops = 100, minDrops = 5;                // a second
    int maxDrippingDrops = 5, minDrippingDrops = 1;  // at a time

    void EachFrame() override;

private:
    int amountDrops = 0, amountDrippingDrops = 0;  // for the next frame
};
