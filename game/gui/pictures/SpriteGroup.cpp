#include "game/gui/pictures/SpriteGroup.h"

#include "engine/device/Log.h"
#include "engine/sprites/Sprite.h"

SpriteGroup::SpriteGroup(const Ref<SceneObject>& parentTransform) {
    if (!parentTransform) throw std::invalid_argument("Null as parentTransform SpriteGroup constructor");
    sprites = parentTransform->GetBelow<Sprite>();
    if (sprites.empty())
        Log::Error("There are no sprites for SpriteGroup");
    else
        GO = parentTransform;
}

Vec3 SpriteGroup::SpriteScale() const {
    return sprites.empty() ? Vec3::One : sprites.front()->scale;
}

void SpriteGroup::SetScale(Vec3 scale) {
    for (const auto& sprite : sprites)
        if (sprite) sprite->scale = scale;
}

Colour SpriteGroup::SpriteColor() const {
    return sprites.empty() ? Colour() : sprites.front()->colour;
}

void SpriteGroup::SpriteColor(Colour colour) {
    if (!sprites.empty()) sprites.front()->colour = colour;
}

void SpriteGroup::SetSprite(const std::string& name) {
    if (sprites.size() == 1) sprites.front()->picture = name;
}

std::string SpriteGroup::CurrentSpriteName() const {
    return sprites.size() == 1 ? sprites.front()->picture : "";
}
