#pragma once

#include <vector>

#include "engine/drawing/scene/ParticleSystem.h"

// Colours all particle systems of an object together: a damaged vehicle's fire and smoke, a helicopter's spray.
class ParticleSystemWrapper : public Component {
public:
    void SetChildrenAlpha(float value);  // 1: each is as opaque as it was at first; 0: invisible
    void SetChildrenColor(Colour value);

    void WhenWoken() override;

private:
    struct ParticleSystemChild {
        Ref<::ParticleSystem> ParticleSystem;
        Colour InitialColor;
    };
    std::vector<ParticleSystemChild> children;
};
