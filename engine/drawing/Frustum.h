#pragma once

#include "engine/math/Pose.h"

struct View;

struct Plane {
    Vec3 normal;
    float distance;  // from the plane to the world's origin, along the normal

    float Highest(const Box& box) const;  // distance of the corner furthest along the normal; below 0, the whole box is behind the plane
};

// The space that a camera sees, used to leave out whatever is outside it.
class Frustum {
public:
    explicit Frustum(const View& view);

    // With `way`, whether the camera sees the box anywhere while the box moves that far. May say yes to a box just outside a corner.
    bool Sees(const Box& box, Vec3 way = {}) const;

private:
    Plane planes[6];  // their normals point inwards and may have any length, because only the side on which a box lies matters
};
