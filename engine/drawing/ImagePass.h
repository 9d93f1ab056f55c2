#pragma once

#include "engine/drawing/Gl.h"

class Material;
struct View;

// A camera's picture goes into textures, and from there through a material. Its one shader is "Hidden/Scan": what lies within
// "_Size" of "_Distance" ahead glows in "_ScanColor", by "_Intensity".
class ImagePass {
public:
    ImagePass();
    ~ImagePass();
    ImagePass(const ImagePass&) = delete;

    void DrawInto(int width, int height);
    void DrawBack(const Material& material, const View& view);  // into what was drawn into before, and from now on is again

private:
    Gl::Program scan;
    int width = 0, height = 0;
    GLuint target = 0, before = 0, noVertices = 0;
    GLuint textures[2] = {};  // colour, depth
};
