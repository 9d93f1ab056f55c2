#pragma once

#include "engine/drawing/chip/Gl.h"

class Material;
struct View;

// Draws a camera's picture into textures, and from there through a material. The only shader for this is "Hidden/Scan": everything within
// "_Size" of the distance "_Distance" glows in "_ScanColor", with the strength "_Intensity".
class ImagePass {
public:
    ImagePass();
    ~ImagePass();
    ImagePass(const ImagePass&) = delete;

    void DrawInto(int width, int height);                       // from now on all drawing goes into the textures
    void DrawBack(const Material& material, const View& view);  // ends that, and draws the result where drawing went before

private:
    Gl::Program scan;
    int width = 0, height = 0;
    GLuint target = 0, before = 0, noVertices = 0;
    GLuint textures[2] = {};  // colour, depth
};
