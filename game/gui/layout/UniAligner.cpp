#include "game/gui/layout/UniAligner.h"

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/ObjectRenderer.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/LayoutBox.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/pages/StateEventSender.h"

SCENE_RECORD(UniAligner::UniAlignerItem, objectToAlign, layout, paddingBefore, paddingAfter)
SCENE_CLASS(UniAligner, Component, alignOn, position, isVertical, objectsToAlign)

Ref<SceneObject> UniAligner::UniAlignerItem::GetSceneObject() const {
    if (objectToAlign) return &objectToAlign->object;
    return layout ? &layout->object : nullptr;
}

Box UniAligner::UniAlignerItem::Bounds() const {
    return objectToAlign ? objectToAlign->Bounds() : Box{layout->MinBounds(), layout->MaxBounds()};
}

void UniAligner::BeforeFirstFrame() {
    for (const auto& one : GetItemsList()) Watch(one);
    Align();
}

void UniAligner::Watch(const Ref<SceneObject>& one) {
    if (!one) return;
    const auto hear = [this](auto& event) {
        event -= {this, &UniAligner::Align};  // in case it is already subscribed
        event += {this, &UniAligner::Align};
    };
    auto sender = one->Get<StateEventSender>();
    if (!sender) sender = one->Add<StateEventSender>();
    hear(sender->StateChanged);
    if (const auto text = one->Get<TextMesh>()) {
        hear(text->text.changed);
        hear(text->font.changed);
        hear(text->scale.changed);
    }
}

void UniAligner::Align() {
    if (!alignOn) return DT::LogError("Missing Reference 'alignOn' on object " + object.Path());

    // 1. A column is laid out like a row whose coordinate runs downwards.
    const float direction = isVertical ? -1.f : 1.f;
    const auto along = [&](Vec3 point) { return direction * (isVertical ? point.y : point.x); };
    const auto start = [&](const Box& box) { return along(isVertical ? box.max : box.min); };
    const auto length = [&](const Box& box) { return isVertical ? box.Size().y : box.Size().x; };
    (isVertical ? object.pose.position.y : object.pose.position.x) = 0;  // only `alignOn` says where the row begins

    // 2. Collect the visible items and their total length.
    std::vector<const UniAlignerItem*> shown;
    float total = 0;
    for (const auto& item : objectsToAlign) {
        const auto one = item.GetSceneObject();
        if (!one || !one->Shown()) continue;
        shown.push_back(&item);
        total += item.paddingBefore + length(item.Bounds()) + item.paddingAfter;
    }

    // 3. Place them one after another.
    const Box on = alignOn->Bounds();
    const float room = length(on) - total;
    float at = start(on) + (position == Positions::Left ? 0 : position == Positions::Right ? room : room / 2);
    for (const auto* item : shown) {
        const Box bounds = item->Bounds();
        Vec3 place = item->GetSceneObject()->Position();  // in world coordinates like the bounds, because the row may be scaled
        (isVertical ? place.y : place.x) += direction * (at + item->paddingBefore - start(bounds));
        item->GetSceneObject()->Position(place);
        at += item->paddingBefore + length(bounds) + item->paddingAfter;
    }
}

void UniAligner::AddItem(const Ref<ObjectRenderer>& renderer, float paddingBefore, float paddingAfter, int place) {
    if (!renderer) return DT::LogError("Cant add item to UniAligner! Renderer is NULL.");
    Insert({renderer, {}, paddingBefore, paddingAfter}, place);
}

void UniAligner::AddItem(const Ref<LayoutBox>& layout, float paddingBefore, float paddingAfter, int place) {
    if (!layout) return DT::LogError("Cant add item to UniAligner! _layout is NULL.");
    Insert({{}, layout, paddingBefore, paddingAfter}, place);
}

void UniAligner::Insert(UniAlignerItem item, int place) {
    const auto added = item.GetSceneObject();
    objectsToAlign.insert(place < 0 || place > std::ssize(objectsToAlign) ? objectsToAlign.end() : objectsToAlign.begin() + place,
                          std::move(item));
    Watch(added);
}

std::vector<Ref<SceneObject>> UniAligner::GetItemsList() const {
    std::vector<Ref<SceneObject>> list;
    for (const auto& item : objectsToAlign) list.push_back(item.GetSceneObject());
    return list;
}
