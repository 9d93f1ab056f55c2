#pragma once

#include "engine/drawing/scene/ParticleSystem.h"

// Spare: dust on the ground under something that lands: the lower it comes, the wider the dust.
class test_ShuttleLanding : public Component {
public:
    Ref<ParticleSystem> _ps;
    Vec3 maxPosition;  // only y counts: higher than this above its start, it raises no dust

    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    Vec3 startVector, initPositionForParticles;
    float initRadius = 0;
};
