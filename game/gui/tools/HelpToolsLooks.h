#pragma once

#include <string>
#include <vector>

#include "engine/math/Quat.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"

class BaseSprite;
class TextMesh;
struct InterfaceElementBase;

// Null elements of a collection are skipped.
namespace HelpTools {
void ClampLabelText(const Ref<TextMesh>& lbl, float width);  // drops characters from the end until the text fits

void SetTextToAllLabelsInCollection(const std::vector<Ref<TextMesh>>& collection, const std::string& text);
void SetColorToAllSpritesInCollection(const std::vector<Ref<BaseSprite>>& collection, Colour c);
void SetAlphaToAllInterfaceElementsInCollection(const std::vector<Shared<InterfaceElementBase>>& collection, float alpha);

// Spare: nothing calls these.
void SetSpriteToAllSpritesInCollection(const std::vector<Ref<BaseSprite>>& collection, const std::string& sprName);
void SetColorToAllInterfaceElementsInCollection(const std::vector<Shared<InterfaceElementBase>>& collection, Colour c);
void SetScaleToAllSpritesInCollection(const std::vector<Ref<BaseSprite>>& collection, Vec3 scale);
void SetScaleToAllSpritesInCollection(const std::vector<Ref<BaseSprite>>& collection, float x, float y);  // each keeps its z
void SetRotationToAllObjectsInCollection(const std::vector<Ref<SceneObject>>& collection, Quat rotation);
}
