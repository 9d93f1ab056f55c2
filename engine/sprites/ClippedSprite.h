#pragma once

#include "engine/sprites/BaseSprite.h"

// Shows a part of a picture, in the place that it has in the whole one.
class ClippedSprite : public BaseSprite {
public:
    Rect clip = Rect::Unit;  // 0..1 of the picture, from its lower left corner

    Rect Area() override;
    void Paint(SpritePainter& to) override;
};
