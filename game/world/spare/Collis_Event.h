#pragma once

#include "engine/drawing/scene/ParticleSystem.h"

// Spare: logs where particles hit.
class Collis_Event : public Component, public IParticleTarget {
public:
    Ref<SceneObject> obj;  // whose hits count; none: this object

    void WhenParticlesHit(Ref<ParticleSystem> ps) override;
};
