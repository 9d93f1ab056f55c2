#pragma once

#include <cmath>

#include "engine/math/Rect.h"

// A part of the screen in whole pixels. Neighbouring parts share their edge.
struct PixelArea {
    int left, bottom, width, height;

    PixelArea(const Rect& share, int screenWidth, int screenHeight)
        : left(Round(share.x, screenWidth)),
          bottom(Round(share.y, screenHeight)),
          width(Round(share.Right(), screenWidth) - left),
          height(Round(share.Top(), screenHeight) - bottom) {}

private:
    static int Round(float share, int pixels) { return int(std::lround(share * float(pixels))); }
};
