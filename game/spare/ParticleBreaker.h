#pragma once

#include "engine/objects/Component.h"

class ParticleSystem;

// Spare: switches the particle system on its object on and off in turn.
class ParticleBreaker : public Component {
public:
    float workTime = 1, silenceTime = 1;  // seconds
    float randomizeRatio = 1;             // each time is multiplied by a random factor between this and 1

    void WhenWoken() override;

private:
    Routine Break(Ref<ParticleSystem> system);
};
