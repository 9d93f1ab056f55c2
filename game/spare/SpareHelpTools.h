#pragma once

#include <string>
#include <vector>

#include "engine/math/Quat.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"

class BaseSprite;
struct InterfaceElementBase;

// Spare: angles, and changes to many interface elements at once. Null elements of a collection are skipped.
namespace HelpTools {
float SignedAngle(Vec3 from, Vec3 to, Vec3 axis);
inline float AngleSigned(Vec3 first, Vec3 second, Vec3 normal) {
    return HelpTools::SignedAngle(first, second, normal);
}
template <class Collection>
bool IsEmptyCollection(const Collection* collection) {  // or missing
    return !collection || collection->empty();
}

void SetSpriteToAllSpritesInCollection(const std::vector<Ref<BaseSprite>>& collection, const std::string& sprName);
void SetColorToAllInterfaceElementsInCollection(const std::vector<Shared<InterfaceElementBase>>& collection, Colour c);
void SetScaleToAllSpritesInCollection(const std::vector<Ref<BaseSprite>>& collection, Vec3 scale);
void SetScaleToAllSpritesInCollection(const std::vector<Ref<BaseSprite>>& collection, float x, float y);  // each keeps its z
void SetRotationToAllObjectsInCollection(const std::vector<Ref<SceneObject>>& collection, Quat rotation);
}
