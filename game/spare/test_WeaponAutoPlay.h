#pragma once

#include "engine/drawing/scene/ParticleSystem.h"

// Spare: plays its particles again and again, like a gun that never stops.
class test_WeaponAutoPlay : public Component {
public:
    Ref<ParticleSystem> _ps;  // if not set, those on this object
    float timer = 0.1f;       // seconds between two shots

    void EachFrame() override;

private:
    float counter = 0;
};
