#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class ParticleSystem;

// Snow on its object. The more the camera faces north, where all weather comes from, the wider the box from which the snow falls.
class DV_Environment_White_poligon_Snow : public Component {
public:
    Vec3 maxScale = Vec3::One, minScale = Vec3::One;

    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    Ref<ParticleSystem> particleSystem;
};
