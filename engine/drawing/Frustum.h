#pragma once

#include "engine/math/Pose.h"

struct View;

// The space that a camera sees, to leave out what lies beside it.
class Frustum {
public:
    explicit Frustum(const View& view);

    // Anywhere on its way, if it moves. May say yes to a box just outside a corner.
    bool Sees(const Box& box, Vec3 way = {}) const;

private:
    struct Plane {
        Vec3 inward;
        float distance;
    };
    Plane planes[6];
};
