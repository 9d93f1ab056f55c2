#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

class Sprite;

// The shown sprites at and below an object, to be changed together.
class SpriteGroup {
public:
    explicit SpriteGroup(const Ref<SceneObject>& parentTransform);  // throws without one

    void SetScale(Vec3 scale);

    Ref<SceneObject> GO;  // the object; none when it shows no sprites

    // Spare: nothing calls these.
    Vec3 SpriteScale() const;
    void SpriteScale(Vec3 scale) { SetScale(scale); }
    Colour SpriteColor() const;
    void SpriteColor(Colour colour);          // of the first one only
    std::string CurrentSpriteName() const;    // empty where there are several
    void SetSprite(const std::string& name);  // only where there is a single one

private:
    std::vector<Ref<Sprite>> sprites;
};
