#pragma once

#include "engine/math/Pose.h"

struct View;

// The space that a camera sees, to leave out what lies beside it.
class Frustum {
public:
    explicit Frustum(const View& view);

    bool Sees(const Box& box) const;  // may say yes to a box just outside a corner

private:
    struct Plane {
        Vec3 inward;
        float distance;
    };
    Plane planes[6];
};
