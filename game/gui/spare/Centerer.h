#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class ObjectRenderer;

// Moves a group of sprites and texts so that their middle lies where it stands.
class Centerer : public Component {
public:
    std::vector<Ref<ObjectRenderer>> renderers;

    void AlignObjects();
    Vec3 CalcCenter();
};
