#pragma once

#include <map>
#include <memory>

#include "engine/drawing/MeshBatches.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/ShadowMaps.h"
#include "engine/drawing/View.h"
#include "engine/drawing/chip/Gl.h"
#include "engine/drawing/chip/PixelArea.h"

// Draws the meshes of a view: first their shadows, then solid things, marked vehicles with their outlines, the sky and transparent things.
class SolidDrawer {
public:
    SolidDrawer();
    ~SolidDrawer();

    void Draw(const View& view, const DrawList& list, const Surroundings& surroundings, const Renderer::Quality& quality,
              const PixelArea& area);
    void DrawGlass();  // of the last view that was drawn, after its smoke and fire

private:
    using Batches = std::vector<MeshBatches::Batch>;
    struct SurfaceProgram;
    enum Variant {  // bits: what a surface's program must support
        Shadowed = 1,
        Camouflaged = 2,
        Textured = 4,
        Reflective = 8,  // mirrors the sky, or with WithCube a picture of its own
        CutOut = 16,     // has holes where its picture is transparent
        WithCube = 32,
        Plain = 64,  // not lit
        Waves = 128,
        Cleared = 256,  // entirely or partly glass
        FadesIn = 512,  // visible only at some distances
        Vapour = 1024
    };
    enum class Part { All, Solid, Glass };  // of things that are partly glass

    void SendPoses();
    void DrawSurfaces(const Batches& batches, Part part = Part::All);
    void DrawSurface(const MeshBatches::Batch& batch, bool shaded, Part part);
    void DrawInWater(const Batches& subject, const Batches& water);
    void DrawOutlines(const Batches& batches, const View& view);
    void DrawSky(const Material* clouds);
    void DrawBatch(const MeshBatches::Batch& batch);
    SurfaceProgram& ProgramFor(int variant);

    std::map<int, std::unique_ptr<SurfaceProgram>> programs;  // made when first needed
    Gl::Program outline, sky, cloudySky;
    GLint outlineWidth, outlineTint, outlineGround;
    MeshBatches batches;
    Batches glass, atTheLens;  // things that are glass as a whole, and those that are so only right in front of the lens
    float lens = 0;            // metres ahead of the camera up to which `atTheLens` is glass
    ShadowMaps shadows;
    GLuint frameBlock = 0, poseBuffer = 0, noVertices = 0;
};
