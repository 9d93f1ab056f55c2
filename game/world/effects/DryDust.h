#pragma once

#include "engine/objects/Component.h"

class ParticleSystem;

// Gives the dust on its object the colour of the map's ground, and keeps it from rising where that lies under water.
class DryDust : public Component {
public:
    void WhenWoken() override;
    void WhenEnabled() override { EachFrame(); }
    void EachFrame() override;

    static constexpr int frameOrder = -1;  // before the dust: most of an effect's dust rises in its first frame

private:
    Ref<ParticleSystem> dust;
    int most = 0;  // particles at a time
};
