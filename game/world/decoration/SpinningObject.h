#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// Turns its object about all its own axes.
class SpinningObject : public Component {
public:
    Vec3 speed;  // degrees a second about each

    void EachFrame() override;
};
