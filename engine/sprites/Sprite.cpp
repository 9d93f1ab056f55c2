/*
 * Draws the whole current picture as one quad, or nothing without a texture.
 */
#include "engine/sprites/Sprite.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SpritePainter.h"

SCENE_CLASS(Sprite, BaseSprite)

void Sprite::Paint(SpritePainter& to) {
    if (const Texture* texture = CurrentTexture()) to.Quad(*texture, Area(), TexelsOf(*Current()), colour);
}
