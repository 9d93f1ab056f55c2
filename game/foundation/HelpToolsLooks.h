#pragma once

#include <string>
#include <vector>

#include "engine/math/Quat.h"
#include "engine/objects/SceneObject.h"

class BaseSprite;
class TextMesh;

// Missing members of a collection are skipped.
namespace HelpTools {
void ClampLabelText(const Ref<TextMesh>& lbl, float width);  // drops characters at the end until it fits

void SetTextToAllLabelsInCollection(const std::vector<Ref<TextMesh>>& collection, const std::string& text);
void SetSpriteToAllSpritesInCollection(const std::vector<Ref<BaseSprite>>& collection, const std::string& sprName);
void SetColorToAllSpritesInCollection(const std::vector<Ref<BaseSprite>>& collection, Colour c);
void SetScaleToAllSpritesInCollection(const std::vector<Ref<BaseSprite>>& collection, Vec3 scale);
void SetRotationToAllObjectsInCollection(const std::vector<Ref<SceneObject>>& collection, Quat rotation);
}
