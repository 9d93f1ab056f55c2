#pragma once

#include <vector>

#include "engine/math/Vec.h"

// For whom a navigation mesh is made.
struct NavigationVehicle {
    float radius = 1.8f;  // metres; its middle keeps this far from everything
    float height = 3;
    float climb = 0.45f;  // drives over lower curbs
    float slope = 40;     // degrees
};

// What a navigation mesh is built from.
struct NavigationSource {
    // The ground, which alone can be driven on. (b - a) x (c - a) points up from a triangle a, b, c.
    std::vector<Vec3> points;
    std::vector<int> triangles;

    // What stands on it: the corners of convex bodies.
    std::vector<std::vector<Vec3>> solids;

    NavigationVehicle vehicle;
};
