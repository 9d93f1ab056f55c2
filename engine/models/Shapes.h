#pragma once

#include <span>
#include <vector>

#include "engine/math/Vec.h"

// Solid bodies made of flat polygons, whose corners run clockwise when seen from outside.
namespace Shapes {

using Polygon = std::vector<Vec3>;
using Shape = std::vector<Polygon>;

Vec3 Normal(std::span<const Vec3> polygon);  // points away from the body if the corners run clockwise

// A convex profile (z, y), extended along x from -width / 2 to width / 2, with all edges cut off by `bevel`. At its highest point it is
// only `taper` times as wide.
Shape Prism(std::span<const Vec2> profile, float width, float bevel = 0, float taper = 1);
Shape Box(Vec3 size, float bevel = 0);  // centred on the origin

// Rings around the y axis, from the lowest up, closed at both ends. `rough` moves every corner by up to that distance.
struct Ring {
    float y = 0, halfWidth = 1, halfLength = 1, shift = 0;  // half sizes along x and z; the centre lies `shift` ahead
};
Shape Stack(std::span<const Ring> rings, int sides, float rough = 0, unsigned seed = 1);

// A ball of triangles around the origin.
struct BallSettings {
    Vec3 size = Vec3::One;    // from side to side
    int detail = 2;           // the ball has 20 * detail² triangles
    float lumps = 0;          // share of its radius by which it swells and shrinks
    int craters = 0;          // they need a detail of 5 or more
    float floor = -INFINITY;  // the ball is flattened below this height
    unsigned seed = 1;
};
Shape Ball(const BallSettings& settings);

// Small diamonds at a distance from the origin, facing it. With `band` 0 they are scattered over the whole sky, with 1 along the horizon.
Shape Stars(int count, float distance, float size, float band, unsigned seed);

}
