#pragma once

#include "engine/drawing/scene/ParticleSystem.h"

// Spare: logs where particles hit.
class Collis_Event : public Component, public IParticleTarget {
public:
    Ref<SceneObject> obj;  // whose hits count; if not set, this object

    void WhenParticlesHit(Ref<ParticleSystem> ps) override;
};
