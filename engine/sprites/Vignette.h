#pragma once

#include "engine/sprites/BaseSprite.h"

// A colour that grows from a clear oval to the corners of a rectangle. It has no picture, which halves the work.
class Vignette : public BaseSprite {
public:
    Vec2 dimensions;  // before scale
    float hole = 0;   // size of the clear oval, as a share of the width and height
    Colour corners;   // of the corners; `colour` tints it

    void Paint(SpritePainter& to) override;

protected:
    Vec2 Size() override { return dimensions; }
};
