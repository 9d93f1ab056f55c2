#pragma once

#include "engine/sprites/BaseSprite.h"

// A picture that repeats from the lower left corner on; what would reach over the right or upper edge is cut off.
class TiledSprite : public BaseSprite {
public:
    Vec2 dimensions;  // before scale

    void Paint(SpritePainter& to) override;

protected:
    Vec2 Size() override { return dimensions; }
};
