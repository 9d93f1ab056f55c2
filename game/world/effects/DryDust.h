#pragma once

#include "engine/objects/Component.h"

class ParticleSystem;

// Gives the dust on its object the colour of the map's ground, and stops the dust where the object is in water.
class DryDust : public Component {
public:
    void WhenWoken() override;
    void WhenEnabled() override { EachFrame(); }
    void EachFrame() override;

    static constexpr int frameOrder = -1;  // before the dust, because most of it rises in an effect's first frame

private:
    Ref<ParticleSystem> dust;
    int most = 0;  // particles at a time
};
