#include "engine/drawing/View.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Maths.h"

float View::HalfHeightAt(float depth) const {
    return orthographic ? halfHeight : depth * std::tan(fieldOfView * Radians / 2);
}

Vec3 View::ToViewport(Vec3 world) const {
    const Vec3 seen = camera.rotation.Inverse() * (world - camera.position);
    const float half = HalfHeightAt(seen.z);
    if (half == 0) return {0.5f, 0.5f, seen.z};  // level with the eye, so it isn't in the picture
    return {0.5f + seen.x / (2 * half * aspect), 0.5f + seen.y / (2 * half), seen.z};
}

Vec3 View::FromViewport(Vec3 viewport) const {
    const float half = HalfHeightAt(viewport.z);
    const Vec3 seen{(viewport.x - 0.5f) * 2 * half * aspect, (viewport.y - 0.5f) * 2 * half, viewport.z};
    return camera.position + camera.rotation * seen;
}

Matrix View::Projection() const {
    // Depth runs from -1 at the nearest plane to 1 at the farthest; z stays positive in front of the camera.
    const float range = farthest - nearest, up = 1 / HalfHeightAt(1), right = up / aspect;
    Matrix lens;
    lens.m[0] = right;
    lens.m[5] = up;
    if (orthographic) {
        lens.m[10] = 2 / range;
        lens.m[14] = -(farthest + nearest) / range;
    } else {
        lens.m[10] = (farthest + nearest) / range;
        lens.m[11] = 1;
        lens.m[14] = -2 * farthest * nearest / range;
        lens.m[15] = 0;
    }
    return lens * Matrix::Into(camera);
}

// Points sink to the bowl, which rises up to 1.4 m within four metres of the feet, then more gently. The shaders' Sunk does the same.
float View::Subject::SinksBy(Vec3 point, float ground) const {
    const Vec3 from = Vec3{point.x, std::min(point.y, ground), point.z} - feet;
    const float squared = from.x * from.x + from.z * from.z;  // of the distance
    return sunk * std::max(from.y - std::min(0.12f * squared, 1.4f) - 0.012f * std::max(squared - 16, 0.f), 0.f);
}

bool View::Clearing::Holds(const Box& thing, int layer, Vec3 eye) const {
    if (!(layers >> layer & 1)) return false;
    const Vec3 margin = Vec3::One * reach, size = thing.Size();
    return Box{thing.min - margin, thing.max + margin}.Contains(eye) &&
           std::min({std::max(size.x, size.y), std::max(size.y, size.z), std::max(size.z, size.x)}) <= largest;  // its second longest side
}
