/*
 * Changes how interface objects look: their alpha, currency colours, blinking, fading and picture
 * proportions. The endless routines that tint a target read its colour once when they start and
 * then keep writing that colour with a new alpha, so a tint set by other code meanwhile is
 * overwritten. Both resize functions share one calculation, which takes the sprite's current
 * dimensions as the box to fit into.
 */
#include "game/gui/tools/MiscToolsLooks.h"

#include "engine/objects/Now.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/gui/pages/InterfaceElement.h"
#include "game/link/profile/Price.h"

Shared<InterfaceElementBase> MiscTools::GetSceneObjectInterfaceElement(const Ref<SceneObject>& go) {
    if (const auto text = go->Get<TextMesh>()) return Shared<ActivationScriptTextLabel>::Make(text);
    if (const auto sprite = go->Get<BaseSprite>()) return Shared<ActivationScriptSprite>::Make(sprite);
    return Shared<ActivationScriptTransform>::Make(go);
}

void MiscTools::SetSpritesAlpha(const std::vector<Ref<BaseSprite>>& sprites, float alpha) {
    for (auto& sprite : sprites)
        if (sprite) sprite->colour.a = alpha;
}

void MiscTools::SetMoneySpecificColorIfCan(const Ref<TextMesh>& lbl, const std::optional<ProfileInfo::Price>& price, float customAlpha) {
    if (!lbl || !price) return DT::LogError("Cant SetMoneySpecificColor. lbl or price is NULL");
    if (!lbl->inlineStyling) return;
    // White, because the colour code is multiplied by it.
    lbl->colour = Colour{1, 1, 1, HelpTools::Approximately(customAlpha, -1) ? lbl->colour.a : customAlpha};
    // The code carries alpha 1, so that the label's own alpha alone decides how transparent the
    // price is.
    lbl->text = HelpTools::ToSprite2dColorFormatString(price->MoneySpecificColor().WithAlpha(1)) + std::string(lbl->text);
}

Routine MiscTools::BlinkingRoutine(Ref<FlatRenderer> target, float interval) {
    // Only the tint is kept, not the alpha: a target at alpha 0.5 blinks between 0 and 1. If the
    // routine is stopped in a hidden phase, the target stays invisible until other code restores
    // it.
    const Colour colour = target->colour;
    for (;;) {
        target->colour = colour.WithAlpha(0);
        co_await Seconds(interval);
        target->colour = colour.WithAlpha(1);
        co_await Seconds(interval);
    }
}

Routine MiscTools::BlinkingRoutine(Shared<InterfaceElementBase> target, float interval) {
    const Colour colour = target->GetColor();
    for (bool shown = false;; shown = !shown) {
        // `shown` converts to an alpha of 0 or 1, so the target starts hidden.
        target->SetColor(colour.WithAlpha(shown));
        co_await Seconds(interval);
    }
}

Routine MiscTools::BlinkingRoutine(Ref<SceneObject> obj, float interval) {
    for (;;) {
        obj->Active(false);
        co_await Seconds(interval);
        obj->Active(true);
        co_await Seconds(interval);
    }
}

Routine MiscTools::FadingRoutine(Ref<FlatRenderer> target, float interval, float minValue) {
    const float start = float(Now::time);
    const Colour colour = target->colour;
    for (;;) {
        target->colour = colour.WithAlpha(GetFadingAlpha(interval, minValue, start));
        co_await NextFrame;
    }
}

void MiscTools::ResizeSlicedSpriteAccordingToTextureProportions(const Ref<SlicedSprite>& sprite, bool stretchToMax) {
    const Vec2 size = sprite->dimensions, picture = sprite->PictureSize();
    // A picture without a size would cause a division by zero below, so the sprite keeps its
    // dimensions and borders.
    if (picture.x <= 0 || picture.y <= 0) return;

    // Fit the longer side, unless the other one would then be too long.
    const float proportion = picture.y / picture.x;
    // A square picture in a box of 200 x 100 first gives 200 x 200. That is too high, so the
    // second branch below corrects it to 100 x 100.
    Vec2 fit = size.x > size.y ? Vec2{size.x, size.x * proportion} : Vec2{size.y / proportion, size.y};
    if (fit.x > size.x)
        fit = {size.x, size.x * proportion};
    else if (fit.y > size.y)
        fit = {size.y / proportion, size.y};

    // With a fit of 100 x 100, a picture of 50 x 50 stays at 50 x 50 unless `stretchToMax` is set.
    sprite->dimensions = !stretchToMax && picture.x < fit.x && picture.y < fit.y ? picture : fit;
    sprite->keepsBorders = false;
}

void MiscTools::ResizeSlicedSpriteAccordingToTextureProportions(Vec2 maxSize, const Ref<SlicedSprite>& sprite, bool stretchToMax) {
    // The other overload reads its box from the dimensions. Without this line, repeated calls
    // would fit the picture into the previous result instead of `maxSize`.
    sprite->dimensions = maxSize;
    ResizeSlicedSpriteAccordingToTextureProportions(sprite, stretchToMax);
}
