#include "engine/models/GroundHeights.h"

#include <algorithm>

#include "engine/math/Maths.h"

static int CellOf(float v, float from, float to, int cells) {
    return int(Clamp((v - from) / std::max(to - from, 0.001f) * float(cells), 0, float(cells - 1)));
}

GroundHeights::GroundHeights(const Mesh& mesh) : bounds(mesh.Bounds()), grid(cells * cells) {
    for (size_t i = 0; i + 2 < mesh.Indices().size(); i += 3) {
        const auto corner = [&](size_t which) { return mesh.Vertices()[mesh.Indices()[i + which]]; };
        if (corner(0).normal.y < 0.5f) continue;  // walls and blades of grass aren't ground

        const Triangle triangle{corner(0).position, corner(1).position, corner(2).position};
        Box around;
        for (Vec3 point : {triangle.a, triangle.b, triangle.c}) around.Hold(point);
        for (int z = CellOf(around.min.z, bounds.min.z, bounds.max.z, cells); z <= CellOf(around.max.z, bounds.min.z, bounds.max.z, cells);
             z++)
            for (int x = CellOf(around.min.x, bounds.min.x, bounds.max.x, cells);
                 x <= CellOf(around.max.x, bounds.min.x, bounds.max.x, cells); x++)
                grid[size_t(z * cells + x)].push_back(triangle);
    }
}

const std::vector<GroundHeights::Triangle>& GroundHeights::Cell(Vec2 point) const {
    const int x = CellOf(point.x, bounds.min.x, bounds.max.x, cells), z = CellOf(point.y, bounds.min.z, bounds.max.z, cells);
    return grid[size_t(z * cells + x)];
}

float GroundHeights::At(Vec2 point, float none) const {
    float highest = -INFINITY;
    for (const auto& [a, b, c] : Cell(point)) {
        // The point's barycentric coordinates, seen from above.
        const float area = (b.x - a.x) * (c.z - a.z) - (c.x - a.x) * (b.z - a.z);
        const float shareB = ((point.x - a.x) * (c.z - a.z) - (c.x - a.x) * (point.y - a.z)) / area;
        const float shareC = ((b.x - a.x) * (point.y - a.z) - (point.x - a.x) * (b.z - a.z)) / area;
        constexpr float least = -0.0001f;  // so that rounding leaves no gap between neighbours
        if (shareB < least || shareC < least || shareB + shareC > 1 - least) continue;
        highest = std::max(highest, a.y + (b.y - a.y) * shareB + (c.y - a.y) * shareC);
    }
    return highest == -INFINITY ? none : highest;
}
