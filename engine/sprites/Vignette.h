#pragma once

#include "engine/sprites/BaseSprite.h"

// A colour that fades in from a clear oval to the corners of a rectangle. It has no picture, which halves the work.
class Vignette : public BaseSprite {
public:
    Vec2 dimensions;  // before scale
    float hole = 0;   // size of the clear oval, as a fraction of width and height
    Colour corners;   // their colour; `colour` tints it

    void Paint(SpritePainter& to) override;

protected:
    Vec2 Size() override { return dimensions; }
};
