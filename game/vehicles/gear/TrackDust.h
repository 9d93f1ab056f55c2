#pragma once

#include "engine/drawing/scene/ParticleSystem.h"

class VehicleController;

// Raises the dust on its object while the vehicle drives: the faster, the more.
class TrackDust : public Component {
public:
    void WhenWoken() override;
    void EachFrame() override;

private:
    Ref<VehicleController> vehicle;
    Ref<ParticleSystem> dust;
    float fullRate = 0;  // the template's rate of particles, which applies at full speed
};
