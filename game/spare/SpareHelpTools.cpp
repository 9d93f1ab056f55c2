#include "game/spare/SpareHelpTools.h"

#include <cmath>

#include "engine/math/Maths.h"
#include "engine/sprites/BaseSprite.h"
#include "game/gui/pages/InterfaceElement.h"

float HelpTools::SignedAngle(Vec3 from, Vec3 to, Vec3 axis) {
    return std::atan2(Dot(axis, Cross(from, to)), Dot(from, to)) * Degrees;
}

void HelpTools::SetSpriteToAllSpritesInCollection(const std::vector<Ref<BaseSprite>>& collection, const std::string& sprName) {
    for (auto& sprite : collection)
        if (sprite) sprite->picture = sprName;
}

void HelpTools::SetColorToAllInterfaceElementsInCollection(const std::vector<Shared<InterfaceElementBase>>& collection, Colour c) {
    for (auto& element : collection)
        if (element) element->SetColor(c);
}

void HelpTools::SetScaleToAllSpritesInCollection(const std::vector<Ref<BaseSprite>>& collection, Vec3 scale) {
    for (auto& sprite : collection)
        if (sprite) sprite->scale = scale;
}

void HelpTools::SetScaleToAllSpritesInCollection(const std::vector<Ref<BaseSprite>>& collection, float x, float y) {
    for (auto& sprite : collection)
        if (sprite) sprite->scale = {x, y, sprite->scale.z};
}

void HelpTools::SetRotationToAllObjectsInCollection(const std::vector<Ref<SceneObject>>& collection, Quat rotation) {
    for (auto& object : collection)
        if (object) object->pose.rotation = rotation;
}
