#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class ParticleSystem;

// Widens the box that the snow on its object falls from, the more the camera faces north, where all weather comes from.
class DV_Environment_White_poligon_Snow : public Component {
public:
    Vec3 maxScale = Vec3::One, minScale = Vec3::One;

    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    Ref<ParticleSystem> particleSystem;
};
