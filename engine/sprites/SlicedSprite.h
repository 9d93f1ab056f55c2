#pragma once

#include "engine/sprites/BaseSprite.h"

// A picture whose borders keep their size while its middle grows: panels, buttons, frames.
class SlicedSprite : public BaseSprite {
public:
    Vec2 dimensions;           // before scale
    bool keepsBorders = true;  // off: the whole picture is stretched
    bool plain = false;        // draws only the colour, without the picture, which halves the work for a shade over the whole battle

    void Paint(SpritePainter& to) override;

protected:
    Vec2 Size() override { return dimensions; }
};
