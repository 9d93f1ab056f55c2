#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class ObjectRenderer;

// Moves a group of sprites and texts so that their middle lies at this component's object.
class Centerer : public Component {
public:
    std::vector<Ref<ObjectRenderer>> renderers;

    void AlignObjects();
    Vec3 CalcCenter();
};
