#include "game/gui/layout/Layout.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/ObjectRenderer.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"

SCENE_CLASS(Layout, Component, alignOn)
SCENE_RECORD(HorizontalLayout::HorizontalAlignItem, objectToAlign, paddingLeft, paddingRight)
SCENE_CLASS(HorizontalLayout, Layout, position, objectsToAlign, Align)
SCENE_RECORD(VerticalLayout::VerticalAlignItem, objectToAlign, paddingTop, paddingBottom)
SCENE_CLASS(VerticalLayout, Layout, position, objectsToAlign, Align)

Ref<SceneObject> Layout::AlignItem::GetSceneObject() const {
    return objectToAlign ? &objectToAlign->object : nullptr;
}

bool Layout::AlignItem::TakesRoom() const {
    return objectToAlign && objectToAlign->object.Shown();
}

void Layout::WhenEnabled() {
    Dispatcher::Subscribe(EventId::OnLanguageChange, this, &Layout::OnLanguageChanged,
                          Dispatcher::LATE_PRIORITY);  // after the labels have updated their texts
    Run(AlignAtEndOfFrame());                          // after everything shown in this frame is in place
}

void Layout::WhenDisabled() {
    Dispatcher::Unsubscribe(EventId::OnLanguageChange, this, &Layout::OnLanguageChanged);
}

Routine Layout::AlignAtEndOfFrame() {
    co_await EndOfFrame;
    Align();
}

bool Layout::HasReference() const {
    if (!alignOn) DT::LogError("Missing Reference 'alignOn' on object " + object.Path());
    return bool(alignOn);
}

void HorizontalLayout::Align() {
    if (!HasReference()) return;
    object.pose.position.x = 0;  // only `alignOn` says where the row begins

    float total = 0;
    for (const auto& item : objectsToAlign)
        if (item.TakesRoom()) total += item.paddingLeft + item.objectToAlign->Bounds().Size().x + item.paddingRight;

    const Box on = alignOn->Bounds();
    float x = position == HorizontalPositions::Left    ? on.min.x
              : position == HorizontalPositions::Right ? on.max.x - total
                                                       : on.Centre().x - total / 2;
    for (const auto& item : objectsToAlign) {
        if (!item.TakesRoom()) continue;
        SnapTo(x + item.paddingLeft, item.objectToAlign);
        x += item.paddingLeft + item.objectToAlign->Bounds().Size().x + item.paddingRight;
    }
}

void HorizontalLayout::SnapTo(float snapPos, const Ref<ObjectRenderer>& renderer) {
    renderer->object.pose.position.x += snapPos - renderer->Bounds().min.x;
}

void VerticalLayout::Align() {
    if (!HasReference()) return;
    object.pose.position.y = 0;

    float total = 0;
    for (const auto& item : objectsToAlign)
        if (item.TakesRoom()) total += item.paddingTop + item.objectToAlign->Bounds().Size().y + item.paddingBottom;

    const Box on = alignOn->Bounds();
    float y = position == VerticalPositions::Top      ? on.max.y - total
              : position == VerticalPositions::Bottom ? on.min.y
                                                      : on.Centre().y - total / 2;
    for (size_t i = objectsToAlign.size(); i-- > 0;) {
        const auto& item = objectsToAlign[i];
        if (!item.TakesRoom()) continue;
        SnapTo(y + item.paddingTop, item.objectToAlign);
        y += item.paddingTop + item.objectToAlign->Bounds().Size().y + item.paddingBottom;
    }
}

void VerticalLayout::SnapTo(float snapPos, const Ref<ObjectRenderer>& renderer) {
    renderer->object.pose.position.y += snapPos - renderer->Bounds().min.y;
}
