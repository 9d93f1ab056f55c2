#pragma once

#include "engine/drawing/Gl.h"
#include "engine/drawing/PixelArea.h"

// Where the world is drawn before it comes into the window: with several samples a pixel, so that its edges are smooth, or with
// none, and then it may be smaller than the window. The interface needs neither.
class SampledPicture {
public:
    explicit SampledPicture(int samples) : samples(samples) {}
    ~SampledPicture();
    SampledPicture(const SampledPicture&) = delete;

    void DrawInto(int width, int height);
    void CopyBack(const PixelArea& from, const PixelArea& to);  // to what was drawn into before, and from now on is again

private:
    int samples, width = 0, height = 0;
    GLuint target = 0, colour = 0, depth = 0, before = 0;
};
