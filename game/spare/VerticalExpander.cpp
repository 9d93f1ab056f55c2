/*
 * Fits the box to the lower screen edge again whenever ScreenBottom reports a move, late in the
 * frame.
 */
#include "game/spare/VerticalExpander.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/widgets/LayoutBox.h"

SCENE_CLASS(VerticalExpander, Component, mainLayout, bottomSpriteRenderer, manualBottomOffset, spritesToExpand)

void VerticalExpander::EachFrameLate() {
    if (screenBottom.HasMoved()) VerticalAlign();
}

void VerticalExpander::VerticalAlign() {
    float offset = manualBottomOffset;
    // A manual offset wins over the bar. With 0 and a bar 80 high, 80 stay free; without a bar,
    // none.
    if (offset == 0 && bottomSpriteRenderer) offset = bottomSpriteRenderer->Bounds().Size().y;
    ScreenBottom::StretchTo(ScreenBottom::Height() + offset, *mainLayout);
    for (const auto& sprite : spritesToExpand)
        if (sprite) sprite->dimensions.y = std::round(sprite->dimensions.y);
}
