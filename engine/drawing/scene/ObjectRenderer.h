#pragma once

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"

// What is seen of an object: a mesh, a sprite or a text. Switched off with Enabled(false) it isn't drawn.
class ObjectRenderer : public Component {
public:
    int sortingOrder = 0;  // flat things with a higher one lie on top

    virtual Box Bounds() = 0;  // in the world, its sides along the axes; right at any time, also while the object is hidden
};
