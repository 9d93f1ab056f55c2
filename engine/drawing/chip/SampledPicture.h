#pragma once

#include "engine/drawing/chip/Gl.h"
#include "engine/drawing/chip/PixelArea.h"

// A picture in memory into which the world is drawn before it is copied to the window: with several samples a pixel, so that edges are
// smooth, or with 0, and then it may be smaller than the window. The interface is drawn into the window itself.
class SampledPicture {
public:
    explicit SampledPicture(int samples) : samples(samples) {}
    ~SampledPicture();
    SampledPicture(const SampledPicture&) = delete;

    void DrawInto(int width, int height);                       // from now on all drawing goes into this picture
    void CopyBack(const PixelArea& from, const PixelArea& to);  // ends that, and copies it where drawing went before

private:
    int samples, width = 0, height = 0;
    GLuint target = 0, colour = 0, depth = 0, before = 0;
};
