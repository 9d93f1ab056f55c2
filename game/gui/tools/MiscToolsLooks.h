#pragma once

#include <optional>
#include <vector>

#include "engine/math/Vec.h"
#include "engine/objects/Coroutine.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Shared.h"

class BaseSprite;
class FlatRenderer;
class SlicedSprite;
class TextMesh;
struct InterfaceElementBase;
namespace ProfileInfo {
struct Price;
}

namespace MiscTools {
// Gives access to the colour, text and size of what an object shows: its text, otherwise its sprite, otherwise the object itself.
Shared<InterfaceElementBase> GetSceneObjectInterfaceElement(const Ref<SceneObject>& go);

void SetSpritesAlpha(const std::vector<Ref<BaseSprite>>& sprites, float alpha);

// Colours a price by its currency if the label supports inline styling. This inserts a colour code before the text, so call it once for
// each new text. A `customAlpha` of -1 keeps the label's alpha.
void SetMoneySpecificColorIfCan(const Ref<TextMesh>& lbl, const std::optional<ProfileInfo::Price>& price, float customAlpha = -1);

// These run until the component that started them stops them. `interval` is in seconds, and `minValue` is the lowest alpha.
Routine BlinkingRoutine(Ref<FlatRenderer> target, float interval);
Routine BlinkingRoutine(Shared<InterfaceElementBase> target, float interval);
Routine BlinkingRoutine(Ref<SceneObject> obj, float interval);
Routine FadingRoutine(Ref<FlatRenderer> target, float interval, float minValue);

// Fits a sliced sprite to its picture's proportions within its current size or `maxSize`. It becomes larger than the picture only with
// `stretchToMax`. Its fixed borders are switched off, so that the picture scales evenly.
void ResizeSlicedSpriteAccordingToTextureProportions(const Ref<SlicedSprite>& sprite, bool stretchToMax = false);
void ResizeSlicedSpriteAccordingToTextureProportions(Vec2 maxSize, const Ref<SlicedSprite>& sprite, bool stretchToMax = false);
}
