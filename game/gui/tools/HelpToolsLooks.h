#pragma once

#include <string>
#include <vector>

#include "engine/math/Vec.h"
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
}
