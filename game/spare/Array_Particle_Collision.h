#pragma once

#include "engine/drawing/scene/ParticleSystem.h"
#include "game/spare/WaveSurface.h"

// Spare: a wave and a spark wherever a particle hits, like a shield in the rain.
class Array_Particle_Collision : public WaveSurface, public IParticleTarget {
public:
    float speed = 1;          // a wave lasts 1 / speed seconds
    Ref<SceneObject> obj;     // whose hits count; if not set, this object
    Ref<ParticleSystem> hit;  // plays at each hit

    void EachFrame() override;
    void WhenParticlesHit(Ref<ParticleSystem> ps) override;

private:
    Ref<SceneObject> target = &object;  // the waves' middle
};
