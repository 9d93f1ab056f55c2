#include "game/gui/labels/ProgressBar.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/sprites/ClippedSprite.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TiledSprite.h"

SCENE_CLASS(ProgressBar, Component, bg, fillerSliced, fillerTiled, fillerClipped, minFillerLength, fullSize, leftGradientBorder,
            rightGradientBorder, rightBorder, isVertical, startPercentage)

void ProgressBar::BeforeFirstFrame() {
    if (!isInited) Init();
    if (startPercentage >= 0 && !wasSet) Percentage(startPercentage);
}

void ProgressBar::Init() {
    if (std::exchange(isInited, true)) return;
    if (fillerTiled)
        usedFillerSprite = fillerTiled;
    else if (fillerClipped)
        usedFillerSprite = fillerClipped;
    else
        usedFillerSprite = fillerSliced;
    const float scale = usedFillerSprite->scale.x;
    if (const Vec2* dimensions = FillerDimensions(); dimensions && fullSize == 0) fullSize = isVertical ? dimensions->y : dimensions->x;
    clearSize = (fullSize - leftGradientBorder - rightGradientBorder) * scale;
    fullSize *= scale;
}

void ProgressBar::Percentage(float value) {
    if (!isInited) Init();
    wasSet = true;
    if (cachedBarPercentage.SetAndCheckValueUpdated(Clamp01(value))) Refill();
}

void ProgressBar::Refill() {
    const float share = cachedBarPercentage;
    const bool isEmpty = share < 1e-6f;
    usedFillerSprite->object.Active(!isEmpty);
    if (isEmpty) return;

    if (const auto clipped = GetTypedFiller<ClippedSprite>()) {
        (isVertical ? clipped->clip.height : clipped->clip.width) = share;
        return;
    }
    const float length =
        std::max(minFillerLength, leftGradientBorder + clearSize * share / usedFillerSprite->scale.x + rightGradientBorder);
    Vec2& dimensions = *FillerDimensions();
    (isVertical ? dimensions.y : dimensions.x) = length;
}

Vec2* ProgressBar::FillerDimensions() {
    if (const auto sliced = GetTypedFiller<SlicedSprite>()) return &sliced->dimensions;
    const auto tiled = GetTypedFiller<TiledSprite>();
    return tiled ? &tiled->dimensions : nullptr;
}

void ProgressBar::BarColor(Colour colour) {
    if (!isInited) Init();
    usedFillerSprite->colour = colour;
}

void ProgressBar::BGColor(Colour colour) {
    bg->colour = colour;
}

void ProgressBar::BarSprite(const std::string& name) {
    if (!isInited) Init();
    if (!name.empty()) usedFillerSprite->picture = name;
}

float ProgressBar::FillerWidth() const {
    return usedFillerSprite->Bounds().Size().x;
}

float ProgressBar::FillerEdge() const {
    return usedFillerSprite->object.pose.position.x + FillerWidth();
}

float ProgressBar::FillerEdgeCorrected() const {
    return FillerEdge() - usedFillerSprite->scale.x * rightGradientBorder;
}
