#pragma once

#include <vector>

#include "engine/models/Mesh.h"

// Looks up the height of a mesh, for whatever stands on it.
class GroundHeights {
public:
    explicit GroundHeights(const Mesh& mesh);

    float At(Vec2 point, float none = 0) const;  // at x and z; `none` where there is no ground

private:
    struct Triangle {
        Vec3 a, b, c;
    };
    const std::vector<Triangle>& Cell(Vec2 point) const;  // the triangles that touch the point's cell

    static constexpr int cells = 64;  // along each side of the grid
    Box bounds;
    std::vector<std::vector<Triangle>> grid;
};
