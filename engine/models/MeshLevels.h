#pragma once

#include <array>
#include <memory>

class Mesh;

// Simpler copies of a mesh, for when it is so small on the screen that nobody can tell. Bevels close, round things get fewer sides,
// and parts of a pixel or two are left out. Large faces stay where they are, and so does everything without an outline, such as
// ground and wires.
class MeshLevels {
public:
    explicit MeshLevels(const Mesh& mesh);

    // The simplest copy that is good enough when a pixel of the screen covers `pixel` units of the mesh; none if only the mesh itself is.
    const Mesh* For(float pixel) const;

    static constexpr float FinestPixel = 0.025f;  // `pixel` of the first level; it doubles with every second level

private:
    std::array<std::shared_ptr<const Mesh>, 13> levels;  // neighbours share a copy where another one would save little
};
