#pragma once

#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

class ObjectRenderer;

// Spare: centres a group of sprites and texts on this component's object.
class Centerer : public Component {
public:
    std::vector<Ref<ObjectRenderer>> renderers;

    void AlignObjects();
    Vec3 CalcCenter();
};
