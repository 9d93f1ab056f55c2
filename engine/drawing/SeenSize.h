#pragma once

#include "engine/math/Pose.h"

struct View;

// How large things appear in a camera's picture, so that those too small to make out can be left out.
class SeenSize {
public:
    SeenSize(const View& view, int pictureHeight);  // in pixels

    float Pixels(const Box& box) const;   // how many pixels the box would cover if the camera turned to it
    float PixelAt(const Box& box) const;  // width of a pixel in metres at the box's nearest point

private:
    Vec3 eye, forward;
    bool orthographic;
    float pixelsPerUnit;  // at a distance of 1
};
