#include "engine/widgets/LayoutBox.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/SlicedSprite.h"
#include "engine/sprites/TiledSprite.h"
#include "engine/widgets/BoxCollider2D.h"
#include "engine/widgets/ScrollableArea.h"

SCENE_RECORD(LayoutBox::Item, object, left, right, top, bottom)
SCENE_CLASS(LayoutBox, Component, area, items)

Vec3 LayoutBox::MinBounds() const {
    return object.World().Point({area.x, area.y, 0});
}

Vec3 LayoutBox::MaxBounds() const {
    return object.World().Point({area.Right(), area.Top(), 0});
}

// How far the two edges of an item move along one axis, when those of the box move by boxLow and boxHigh.
struct EdgeMoves {
    float low, high;

    EdgeMoves(bool pinnedLow, bool pinnedHigh, float boxLow, float boxHigh) {
        const float middle = (boxLow + boxHigh) / 2;
        low = pinnedLow ? boxLow : pinnedHigh ? boxHigh : middle;
        high = pinnedHigh ? boxHigh : pinnedLow ? boxLow : middle;
    }
    float Growth() const { return high - low; }
    float At(float share) const { return low + Growth() * share; }
};

// The size that grows with the box, and its anchor, the point that lies at the object's position.
struct Growing {
    Vec2* size = nullptr;
    Vec2 scale{1, 1}, anchor{0.5f, 0.5f};

    explicit Growing(const SceneObject& object) {
        const auto area = object.Get<ScrollableArea>();
        const auto sliced = object.Get<SlicedSprite>();
        const auto tiled = object.Get<TiledSprite>();
        if (area) {
            size = &area->size;
            anchor = ShareOf(area->anchor);
        } else if (sliced) {
            size = &sliced->dimensions;
            scale = {sliced->scale.x, sliced->scale.y};
            anchor = sliced->AnchorShare();
        } else if (tiled) {
            size = &tiled->dimensions;
            scale = {tiled->scale.x, tiled->scale.y};
            anchor = tiled->AnchorShare();
        }
    }
};

static void Fit(SceneObject& object, const EdgeMoves& x, const EdgeMoves& y) {
    // 1. A layout box inside this one arranges its own items.
    if (const auto box = object.Get<LayoutBox>()) return box->Reshape({x.low, y.low, 0}, {x.high, y.high, 0});

    // 2. Resize what can grow, and move the object with its anchor. Everything else moves with its middle.
    const Growing growing(object);
    if (growing.size) *growing.size += {x.Growth() / growing.scale.x, y.Growth() / growing.scale.y};
    const Vec3 move{x.At(growing.anchor.x), y.At(growing.anchor.y), 0};
    object.pose.position += move;

    // 3. The collider must cover the same part as before.
    if (const auto collider = object.Get<BoxCollider2D>(); collider && growing.size) {
        collider->size += {x.Growth(), y.Growth(), 0};
        collider->centre += Vec3{x.At(0.5f), y.At(0.5f), 0} - move;
    }
    if (const auto scrolling = object.Get<ScrollableArea>()) scrolling->Value(scrolling->Value());  // puts its content in place again
}

void LayoutBox::Reshape(Vec3 moveMin, Vec3 moveMax, bool updateChildren) {
    area = {area.x + moveMin.x, area.y + moveMin.y, area.width + moveMax.x - moveMin.x, area.height + moveMax.y - moveMin.y};
    if (updateChildren)
        for (const Item& item : items)
            if (item.object)
                Fit(*item.object, {item.left, item.right, moveMin.x, moveMax.x}, {item.bottom, item.top, moveMin.y, moveMax.y});
    OnReshape(moveMin, moveMax);
}
