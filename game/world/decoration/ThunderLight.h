#pragma once

#include "engine/objects/Component.h"

class Light;
class ParticleSystem;

// Makes the light on its object flash at intervals.
class ThunderLight : public Component {
public:
    float maxIntensity = 3.5f;
    float interval = 14.97f, duration = 0.1f;  // seconds
    Ref<ParticleSystem> particleSystem;        // if set, the first interval begins when ParticleSystemEvents reports its start

    void WhenWoken() override;
    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    void OnParticleSystemStarted(Ref<ParticleSystem> started);
    void Launch();

    Ref<Light> light;
    bool isLaunched = false;
    float initialIntensity = 0;
    double nextLightningTime = 0;
};
