#pragma once

#include <vector>

#include "engine/models/Mesh.h"

// How high a mesh lies at a place, for what shall stand on it.
class GroundHeights {
public:
    explicit GroundHeights(const Mesh& mesh);

    float At(Vec2 point, float none = 0) const;  // x and z; `none` where there is no ground

private:
    struct Triangle {
        Vec3 a, b, c;
    };
    const std::vector<Triangle>& Cell(Vec2 point) const;  // the triangles that touch the cell in which the point lies

    static constexpr int cells = 64;  // along each side of the grid
    Box bounds;
    std::vector<std::vector<Triangle>> grid;
};
