#pragma once

#include <span>
#include <vector>

#include "engine/math/Vec.h"

// Solid bodies as flat polygons whose corners run clockwise when seen from outside.
namespace Shapes {

using Polygon = std::vector<Vec3>;
using Shape = std::vector<Polygon>;

Vec3 Normal(std::span<const Vec3> polygon);  // of a polygon with clockwise corners: away from the body

// A convex profile in the plane of z and y, swept along x from -width / 2 to width / 2, all edges cut off by `bevel`.
// At its highest point it is only `taper` times as wide.
Shape Prism(std::span<const Vec2> profile, float width, float bevel = 0, float taper = 1);
Shape Box(Vec3 size, float bevel = 0);  // its centre in the origin

// Rings round the y axis, from the lowest up, closed at both ends. `rough` moves every corner by up to that length.
struct Ring {
    float y = 0, halfWidth = 1, halfLength = 1, shift = 0;  // half sizes along x and z; its centre lies `shift` ahead
};
Shape Stack(std::span<const Ring> rings, int sides, float rough = 0, unsigned seed = 1);

// A ball of triangles round the origin.
struct BallSettings {
    Vec3 size = Vec3::One;    // from side to side
    int detail = 2;           // the ball has 20 times its square triangles
    float lumps = 0;          // share of its radius by which it swells and shrinks
    int craters = 0;          // they need a detail of 5 or more
    float floor = -INFINITY;  // below this height it is pressed flat
    unsigned seed = 1;
};
Shape Ball(const BallSettings& settings);

// Small diamonds at a distance from the origin, facing it. `band` 0 strews them over the whole sky, 1 along the horizon.
Shape Stars(int count, float distance, float size, float band, unsigned seed);

}
