#pragma once

#include "engine/sprites/BaseSprite.h"

// A stretched picture that is clear in the middle, and isn't drawn there: over the whole screen that halves the work.
class HollowSprite : public BaseSprite {
public:
    Vec2 dimensions;  // before scale
    float hole = 0;   // the clear oval, as a share of the picture's width and height

    void Paint(SpritePainter& to) override;

protected:
    Vec2 Size() override { return dimensions; }
};
