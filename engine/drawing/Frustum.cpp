#include "engine/drawing/Frustum.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/View.h"

float Plane::Highest(const Box& box) const {
    const Vec3 half = box.Size() * 0.5f;
    const float reach = std::abs(normal.x) * half.x + std::abs(normal.y) * half.y + std::abs(normal.z) * half.z;
    return Dot(normal, box.Centre()) + distance + reach;
}

// Each plane is a sum of two rows of the projection: a point is inside while -w <= x, y, z <= w.
Frustum::Frustum(const View& view) {
    const Matrix matrix = view.Projection();
    for (int i = 0; i < 6; i++) {
        const int row = i / 2;
        const float sign = i % 2 ? -1.f : 1.f;
        auto sum = [&](int column) { return matrix.m[column * 4 + 3] + sign * matrix.m[column * 4 + row]; };
        planes[i] = {{sum(0), sum(1), sum(2)}, sum(3)};
    }
}

bool Frustum::Sees(const Box& box, Vec3 way) const {
    return std::ranges::none_of(planes, [&](const Plane& plane) { return plane.Highest(box) + std::max(Dot(plane.normal, way), 0.f) < 0; });
}
