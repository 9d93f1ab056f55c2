#pragma once

#include "engine/drawing/chip/Texture.h"
#include "engine/objects/Component.h"
#include "engine/objects/Shared.h"
#include "engine/sprites/Anchor.h"

// Gives the sprite on its object a whole texture as its picture, instead of one from a collection.
class SpriteFromTexture : public Component {
public:
    Shared<Texture> texture;
    Vec2 size;  // 0,0: one unit per pixel of the texture
    ::Anchor anchor = Anchor::MiddleCenter;

    void Show(Shared<Texture> other);  // at once, also while hidden
    void Rebuild();                    // call it after changing the fields

    void WhenWoken() override { Rebuild(); }
};
