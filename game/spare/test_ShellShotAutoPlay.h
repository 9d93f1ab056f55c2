#pragma once

#include "engine/drawing/scene/ParticleSystem.h"

// Spare: shows the effects of a shot again and again: its own particles as the flash, then the shell's flight, then the hit.
class test_ShellShotAutoPlay : public Component {
public:
    Ref<ParticleSystem> shellEffect, hitEffect;  // not below this object, otherwise they would play with the flash
    Vec3 speed{0, 0, 70};
    float timer = 3;     // seconds until a shot
    float timerHit = 3;  // seconds from the shot until its hit

    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    bool isShotUnderWay = false;
    float counter1 = 0, counter2 = 0;  // seconds towards the shot, and towards the hit
    Ref<ParticleSystem> _ps;
    Vec3 initPosition;
};
