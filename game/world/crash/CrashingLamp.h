#pragma once

#include "engine/animation/Curve.h"
#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class ParticleSystem;

// Makes the glow of a broken lamp, which is the particle system on its object, flicker and die.
class CrashingLamp : public Component {
public:
    static constexpr const char* COLOR_PROPERTY_KEY = "_TintColor";

    Curve alphaCurve;  // factor for the glow's own alpha, over the seconds since the lamp broke and enabled this

    void WhenEnabled() override;
    void EachFrame() override;

private:
    Ref<ParticleSystem> particleSystem;
    Colour sourceColor;
    double startTime = 0;
};
