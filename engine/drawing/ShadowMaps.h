#pragma once

#include <functional>
#include <vector>

#include "engine/drawing/MeshBatches.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SeenSize.h"
#include "engine/drawing/View.h"
#include "engine/drawing/chip/Gl.h"

// What the sun sees of the ground ahead of a camera: a sharp map of the near part, and a wide one. Both are side by side in one texture, so
// a surface needs only one look-up.
class ShadowMaps {
public:
    using Batches = std::vector<MeshBatches::Batch>;

    ShadowMaps();
    ~ShadowMaps();

    // Finds the things whose shadows can fall on something that the camera sees. `seen` contains everything that it sees.
    void Plan(const View& view, const SeenSize& size, const Box& seen, const DrawList& list, Vec3 toSun, const Renderer::Quality& quality,
              MeshBatches& batches);
    bool MayShade(const Box& box) const;  // whether a shadow can fall on it

    // Draws both maps into the texture, which stays bound to the active unit.
    void Draw(const std::function<void(const MeshBatches::Batch&)>& drawBatch);

    // For the shaders: from the world to a map's coordinates, -1 to 1. Depth is the same in both maps.
    Matrix Near() const { return near.sun.Projection(); }
    Matrix Far() const { return far.sun.Projection(); }

private:
    struct Map {
        View sun;
        int left = 0, width = 1;  // texels
        float bias = 0;           // metres by which casters are moved away from the sun
        Batches casters;
    };

    int lines = 0;  // height of both maps, in texels
    Map near, far;
    Pose intoLight;              // turns the world so that the light runs along z
    std::vector<Box> obstacles;  // bounds of the casters, turned by `intoLight`
    Box covered;                 // what the maps show, turned by `intoLight`

    Gl::Program program;
    GLint light;
    GLuint texture = 0, target = 0;
    int textureLines = 0;  // current height of the texture
};
