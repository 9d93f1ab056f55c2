#pragma once

#include "engine/sprites/BaseSprite.h"

// A picture that repeats from the lower left corner, and is cut off at the right and upper edges.
class TiledSprite : public BaseSprite {
public:
    Vec2 dimensions;  // before scale

    void Paint(SpritePainter& to) override;

protected:
    Vec2 Size() override { return dimensions; }
};
