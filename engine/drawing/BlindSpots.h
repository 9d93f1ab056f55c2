#pragma once

#include <vector>

#include "engine/drawing/Frustum.h"

class Mesh;

// What a camera can't see because a solid body stands before it. Each body hides by itself: what peeps out between two is drawn.
class BlindSpots {
public:
    explicit BlindSpots(const View& view);

    void AddBehind(const Mesh& body, const Pose& pose);  // the body has no dents
    bool Hide(const Box& box) const;

private:
    using Spot = std::vector<Plane>;  // all of them face out of it

    Vec3 eye;
    std::vector<Spot> spots;
};
