#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

class Sprite;

// The visible sprites of an object and everything below it, to be changed together.
class SpriteGroup {
public:
    explicit SpriteGroup(const Ref<SceneObject>& parentTransform);  // throws if it is null

    void SetScale(Vec3 scale);

    Ref<SceneObject> GO;  // the object, or null if it has no visible sprites

    // Spare: nothing calls these.
    Vec3 SpriteScale() const;
    void SpriteScale(Vec3 scale) { SetScale(scale); }
    Colour SpriteColor() const;
    void SpriteColor(Colour colour);          // only of the first sprite
    std::string CurrentSpriteName() const;    // empty unless there is exactly one sprite
    void SetSprite(const std::string& name);  // only if there is exactly one sprite

private:
    std::vector<Ref<Sprite>> sprites;
};
