/*
 * Wraps a texture in a new collection of one picture and gives it to the sprite on the same
 * object; Show swaps the texture first. Without a texture or a sprite, Rebuild leaves the sprite
 * as it was.
 */
#include "engine/sprites/SpriteFromTexture.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"

SCENE_CLASS(SpriteFromTexture, Component, texture, size, anchor)

void SpriteFromTexture::Show(Shared<Texture> other) {
    texture = std::move(other);
    Rebuild();
}

void SpriteFromTexture::Rebuild() {
    const auto sprite = object.Get<BaseSprite>();
    if (!texture || !sprite) return;
    const Vec2 pixels{float(texture->Width()), float(texture->Height())};
    sprite->collection = Shared<SpriteCollection>::Make(texture->name, texture, size == Vec2{} ? pixels : size, ShareOf(anchor));
    sprite->picture = "whole";  // the only one in a collection that is made like this
}
