#pragma once

#include "engine/sprites/BaseSprite.h"

// A picture whose borders keep their size while its middle grows: panels, buttons, frames.
class SlicedSprite : public BaseSprite {
public:
    Vec2 dimensions;  // before scale

    void Paint(SpritePainter& to) override;

protected:
    Vec2 Size() override { return dimensions; }
};
