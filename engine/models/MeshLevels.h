#pragma once

#include <array>
#include <memory>

class Mesh;

// Simpler copies of a mesh, for where it is seen so small that nobody could tell: bevels close, round things get fewer sides, and
// parts of a pixel or two are left out. Large faces stay where they are, and so does all that has no outline: ground, wires.
class MeshLevels {
public:
    explicit MeshLevels(const Mesh& mesh);

    // The simplest that will do where a pixel of the screen covers `pixel` units of the mesh. None: only the mesh itself will.
    const Mesh* For(float pixel) const;

    static constexpr float FinestPixel = 0.025f;  // the pixel of the first level; every second level doubles it

private:
    std::array<std::shared_ptr<const Mesh>, 13> levels;  // neighbours share one where a further copy would save little
};
