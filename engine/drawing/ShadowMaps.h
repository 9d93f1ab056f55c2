#pragma once

#include <functional>
#include <vector>

#include "engine/drawing/MeshBatches.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SeenSize.h"
#include "engine/drawing/View.h"
#include "engine/drawing/chip/Gl.h"

// What the sun sees of the ground ahead of a camera: a sharp map of what is near, and a wide one.
// Both lie side by side in one texture, so a surface asks only once.
class ShadowMaps {
public:
    using Batches = std::vector<MeshBatches::Batch>;

    ShadowMaps();
    ~ShadowMaps();

    // Finds the things whose shadow can fall on something that the camera sees. All of that lies inside `seen`.
    void Plan(const View& view, const SeenSize& size, const Box& seen, const DrawList& list, Vec3 toSun, const Renderer::Quality& quality,
              MeshBatches& batches);
    bool MayShade(const Box& box) const;  // whether a shadow can fall on it

    // Draws both maps into the texture, which stays bound to the active unit.
    void Draw(const std::function<void(const MeshBatches::Batch&)>& drawBatch);

    // For the shaders: from the world to a map, -1 to 1. Depth is the same in both.
    Matrix Near() const { return near.sun.Projection(); }
    Matrix Far() const { return far.sun.Projection(); }

private:
    struct Map {
        View sun;
        int left = 0, width = 1;  // texels
        float bias = 0;           // world units by which its casters lie further from the sun
        Batches casters;
    };

    int lines = 0;  // height of both maps, in texels
    Map near, far;
    Pose intoLight;              // turns the world so that the light runs along z
    std::vector<Box> obstacles;  // bounds of the casters, so turned
    Box covered;                 // what the maps show, so turned

    Gl::Program program;
    GLint light;
    GLuint texture = 0, target = 0;
    int textureLines = 0;  // height of the texture by now
};
