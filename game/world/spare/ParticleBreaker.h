#pragma once

#include "engine/objects/Component.h"

class ParticleSystem;

// Spare: lets the particle system on its object work and rest in turn.
class ParticleBreaker : public Component {
public:
    float workTime = 1, silenceTime = 1;  // seconds
    float randomizeRatio = 1;             // each time is shortened to a share between this and 1

    void WhenWoken() override;

private:
    Routine Break(Ref<ParticleSystem> system);
};
