#pragma once

#include "engine/math/Pose.h"

struct View;

struct Plane {
    Vec3 normal;
    float distance;  // from the plane to the world's origin, along the normal

    float Highest(const Box& box) const;  // distance of the box's farthest corner on the normal's side; below 0 all of it is behind
};

// The space that a camera sees, to leave out what lies beside it.
class Frustum {
public:
    explicit Frustum(const View& view);

    // With a `way`, whether it sees the box anywhere while that moves so far. May say yes to a box just outside a corner.
    bool Sees(const Box& box, Vec3 way = {}) const;

private:
    Plane planes[6];  // their normals point inwards, and needn't be 1 long: only on which side a box lies counts
};
