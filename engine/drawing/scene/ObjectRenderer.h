#pragma once

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"

// Draws an object as a mesh, a sprite or a text. After Enabled(false), it isn't drawn.
class ObjectRenderer : public Component {
public:
    int sortingOrder = 0;  // flat things with a higher value lie on top

    virtual Box Bounds() = 0;  // in the world and axis-aligned; correct at any time, even while the object is hidden
};
