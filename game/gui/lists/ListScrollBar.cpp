#include "game/gui/lists/ListScrollBar.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/widgets/BoxCollider2D.h"
#include "engine/widgets/ScrollableArea.h"

SCENE_CLASS(ListScrollBar, Component, area, distance)

void ListScrollBar::EachFrameLate() {
    if (area->size != fitted) Fit();
}

void ListScrollBar::Fit() {
    const auto bar = object.Get<ScrollBar>();
    fitted = area->size;

    // 1. The thumb's centre stays at least half a thumb inside the window.
    const auto thumb = bar->thumb->object.Get<SlicedSprite>();
    bar->length = std::max(0.f, fitted.y - thumb->dimensions.y);
    object.pose.position = {fitted.x + distance, -thumb->dimensions.y / 2, 0};
    thumb->object.pose.position.y = -bar->Value() * bar->length;

    // 2. The track covers the whole height.
    const auto track = bar->track->object.Get<SlicedSprite>();
    track->dimensions.y = fitted.y;
    track->object.pose.position.y = -bar->length / 2;
    if (const auto touched = track->object.Get<BoxCollider2D>()) touched->size.y = fitted.y;
}
