#pragma once

#include <vector>

#include "engine/math/Vec.h"

// The vehicle that a navigation mesh is made for.
struct NavigationVehicle {
    float radius = 1.8f;  // metres; the vehicle's centre keeps this distance from everything
    float height = 3;
    float climb = 0.45f;  // metres; it drives over anything lower
    float slope = 40;     // degrees
};

// What a navigation mesh is built from.
struct NavigationSource {
    // The ground, the only thing that vehicles drive on. (b - a) x (c - a) points up from a triangle a, b, c.
    std::vector<Vec3> points;
    std::vector<int> triangles;

    // What stands on the ground: the corners of convex solids.
    std::vector<std::vector<Vec3>> solids;

    NavigationVehicle vehicle;
};
