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
class Texture;
struct InterfaceElementBase;
namespace ProfileInfo {
struct Price;
}

namespace MiscTools {
// Colour, text and size of whatever an object shows: its text, else its sprite, else the bare object.
Shared<InterfaceElementBase> GetSceneObjectInterfaceElement(const Ref<SceneObject>& go);

void SetSpritesAlpha(const std::vector<Ref<BaseSprite>>& sprites, float alpha);

// A price in its currency's colour, when the label can colour parts of its text. That puts a mark before the text, so call it once for
// each new text. -1: the label keeps its alpha.
void SetMoneySpecificColorIfCan(const Ref<TextMesh>& lbl, const std::optional<ProfileInfo::Price>& price, float customAlpha = -1);

// To be run by a component until it stops them.
Routine BlinkingRoutine(Ref<FlatRenderer> target, float interval);
Routine BlinkingRoutine(Shared<InterfaceElementBase> target, float interval);
Routine BlinkingRoutine(Ref<SceneObject> obj, float interval);
Routine FadingRoutine(Ref<FlatRenderer> target, float interval, float minValue);

// Makes a sliced sprite as large as its picture's proportions allow within its size; no larger than the picture unless told.
// Its borders go, so that the picture scales evenly.
void ResizeSlicedSpriteAccordingToTextureProportions(const Ref<SlicedSprite>& sprite, bool stretchToMax = false);
void ResizeSlicedSpriteAccordingToTextureProportions(Vec2 maxSize, const Ref<SlicedSprite>& sprite, bool stretchToMax = false);

// Spare: nothing calls these.
// The same as SetMoneySpecificColorIfCan.
void SetMoneySpecificColorForLabelIfCan(const Ref<TextMesh>& lbl, const std::optional<ProfileInfo::Price>& price, float customAlpha = -1);
bool isErrorImage(const Texture& tex);  // what a download that held no picture leaves
}
