#pragma once

#include "engine/drawing/scene/ParticleSystem.h"

class VehicleController;

// Lets the dust on its object fly as the vehicle above drives, the more the faster.
class TrackDust : public Component {
public:
    void WhenWoken() override;
    void EachFrame() override;

private:
    Ref<VehicleController> vehicle;
    Ref<ParticleSystem> dust;
    float fullRate = 0;  // of particles, as the template has it: at full speed
};
