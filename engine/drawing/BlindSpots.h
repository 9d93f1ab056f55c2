#pragma once

#include <vector>

#include "engine/drawing/Frustum.h"

class Mesh;

// What a camera can't see because solid bodies are in front of it. Each body counts alone: what only two of them hide together is drawn.
class BlindSpots {
public:
    explicit BlindSpots(const View& view);

    void AddBehind(const Mesh& body, const Pose& pose);  // the body must be convex
    bool Hide(const Box& box) const;                     // whether a single body hides all of it

private:
    using Spot = std::vector<Plane>;  // its sides; their normals point outwards

    Vec3 eye;
    std::vector<Spot> spots;
};
