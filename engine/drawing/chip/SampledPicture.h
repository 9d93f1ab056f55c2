#pragma once

#include "engine/drawing/chip/Gl.h"
#include "engine/drawing/chip/PixelArea.h"

// An offscreen picture into which the world is drawn before it is copied to the window. With several samples per pixel, its edges are
// smooth; with 0, it may be smaller than the window. The interface is drawn straight into the window.
class SampledPicture {
public:
    explicit SampledPicture(int samples) : samples(samples) {}
    ~SampledPicture();
    SampledPicture(const SampledPicture&) = delete;

    void DrawInto(int width, int height);                       // from now on all drawing goes into this picture
    void CopyBack(const PixelArea& from, const PixelArea& to);  // ends that, and copies the picture to where drawing went before

private:
    int samples, width = 0, height = 0;
    GLuint target = 0, colour = 0, depth = 0, before = 0;
};
