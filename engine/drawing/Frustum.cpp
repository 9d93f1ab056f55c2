#include "engine/drawing/Frustum.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/View.h"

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
    const Vec3 centre = box.Centre(), half = box.Size() * 0.5f;
    for (const Plane& plane : planes) {
        const Vec3 n = plane.inward;
        const float reach = std::abs(n.x) * half.x + std::abs(n.y) * half.y + std::abs(n.z) * half.z;
        if (Dot(n, centre) + plane.distance + reach + std::max(Dot(n, way), 0.f) < 0) return false;
    }
    return true;
}
