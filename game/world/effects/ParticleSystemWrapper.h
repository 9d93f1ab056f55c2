#pragma once

#include <vector>

#include "engine/drawing/scene/ParticleSystem.h"

// Colours all particle systems of an object together: fire and smoke that fade with a vehicle's damage.
class ParticleSystemWrapper : public Component {
public:
    void SetChildrenAlpha(float value);  // 1: as opaque as each was at first; 0: unseen
    void SetChildrenColor(Colour value);

    void WhenWoken() override;

private:
    struct ParticleSystemChild {
        Ref<::ParticleSystem> ParticleSystem;
        Colour InitialColor;
    };
    std::vector<ParticleSystemChild> children;
};
