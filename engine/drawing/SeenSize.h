#pragma once

#include "engine/math/Pose.h"

struct View;

// How large things come out in a camera's picture, so that it can leave out what nobody could make out.
class SeenSize {
public:
    SeenSize(const View& view, int pictureHeight);  // in pixels

    float Pixels(const Box& box) const;   // how many the box would cover if the camera turned to it
    float PixelAt(const Box& box) const;  // world units that one pixel is wide at the box's nearest point

private:
    Vec3 eye, forward;
    bool orthographic;
    float pixelsPerUnit;  // at a distance of 1
};
