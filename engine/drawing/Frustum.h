#pragma once

#include "engine/math/Pose.h"

struct View;

struct Plane {
    Vec3 normal;
    float distance;  // of the world's origin, before it

    float Highest(const Box& box) const;  // how far before it the box reaches
};

// The space that a camera sees, to leave out what lies beside it.
class Frustum {
public:
    explicit Frustum(const View& view);

    // Anywhere on its way, if it moves. May say yes to a box just outside a corner.
    bool Sees(const Box& box, Vec3 way = {}) const;

private:
    Plane planes[6];  // all of them face inwards
};
