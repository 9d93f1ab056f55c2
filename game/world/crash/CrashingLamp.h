#pragma once

#include "engine/animation/Curve.h"
#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class ParticleSystem;

// Lets the glow of a broken lamp, the particles on its object, flicker and die.
class CrashingLamp : public Component {
public:
    static constexpr const char* COLOR_PROPERTY_KEY = "_TintColor";

    Curve alphaCurve;  // share of the glow's own alpha, over the seconds since the lamp broke, which enables this

    void WhenEnabled() override;
    void EachFrame() override;

private:
    Ref<ParticleSystem> particleSystem;
    Colour sourceColor;
    double startTime = 0;
};
