#pragma once

#include "engine/sprites/BaseSprite.h"

// A picture at its own size.
class Sprite : public BaseSprite {
public:
    void Paint(SpritePainter& to) override;
};
