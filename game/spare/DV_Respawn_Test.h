#pragma once

#include "engine/drawing/scene/ParticleSystem.h"

// Spare: plays its particles when a body that was switched off is shown again.
class DV_Respawn_Test : public Component {
public:
    Ref<ParticleSystem> _ps;  // if not set, those on this object
    Ref<ObjectRenderer> BodyRenderer;

    void EachFrame() override;

private:
    bool flag = false;  // the body was off in the last frame
};
