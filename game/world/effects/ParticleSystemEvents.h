#pragma once

#include "engine/drawing/scene/ParticleSystem.h"

// Reports once that the particle system on its object has started, when it is first shown.
class ParticleSystemEvents : public Component {
public:
    static Event<Ref<ParticleSystem>> Started;

    void BeforeFirstFrame() override;
};
