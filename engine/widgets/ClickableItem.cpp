#include "engine/widgets/ClickableItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/FlatRenderer.h"
#include "engine/widgets/BoxCollider2D.h"
#include "engine/widgets/ShownInterface.h"
#include "engine/widgets/Widgets.h"

SCENE_CLASS(ClickableItem, Component, click, down, up)

Vec3 ClickableItem::TouchPoint() const {
    const Vec2 point = Widgets::FromScreen(touch);
    return {point.x, point.y, 0};
}

std::optional<Rect> ClickableItem::TouchArea() const {
    if (!Enabled() || !object.Shown()) return {};
    if (const auto collider = object.Get<BoxCollider2D>()) return collider->Enabled() ? std::optional(collider->Area()) : std::nullopt;
    if (const auto drawn = object.Get<FlatRenderer>()) return drawn->Area();
    return {};
}

bool ClickableItem::IsAt(Vec3 point) const {
    const auto area = TouchArea();
    if (!area) return false;
    const Pose world = object.World();
    const Vec3 inside = world.PointInside({point.x, point.y, world.position.z});
    const Vec2 share = area->ShareOf({inside.x, inside.y});  // also works for a flipped sprite
    return share.x >= 0 && share.x < 1 && share.y >= 0 && share.y < 1;
}

void ClickableItem::Press() {
    pressed = true;
    down(this);
    OnDown(this);
}

void ClickableItem::Release(bool clicked) {
    if (!pressed) return;
    pressed = false;
    up(this);
    OnUp(this);
    if (clicked && Enabled() && object.Shown()) {
        BeforeClick(this);
        click(this);
        OnClick(this);
    }
    OnRelease(this);
}

void ClickableItem::WhenEnabled() {
    ShownInterface::items.push_back(this);
}

void ClickableItem::WhenDisabled() {
    std::erase(ShownInterface::items, this);
    Release(/*clicked=*/false);
}
