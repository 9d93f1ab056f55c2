#include "engine/widgets/InterfaceCamera.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/drawing/ScreenArea.h"
#include "engine/widgets/ShownInterface.h"
#include "engine/widgets/Widgets.h"

SCENE_CLASS(InterfaceCamera, Component, order, wakesInput, shows)

// Screens narrower than 16:9 show more above and below.
Rect Widgets::VisibleArea() {
    constexpr Vec2 native = InterfaceCamera::NativeSize;
    const Vec2 screen = ScreenArea::Size();
    const float height = std::max(native.y, native.x * screen.y / screen.x);
    return {0, (native.y - height) / 2, native.x, height};
}

Vec2 Widgets::ToScreen(Vec2 point) {
    return ScreenArea::Used().Point(VisibleArea().ShareOf(point)) * ScreenArea::Size();
}

Vec2 Widgets::FromScreen(Vec2 pixel) {
    const Vec2 screen = ScreenArea::Size();
    return VisibleArea().Point(ScreenArea::Used().ShareOf({pixel.x / screen.x, pixel.y / screen.y}));
}

Ref<InterfaceCamera> InterfaceCamera::Main() {
    return ShownInterface::MainCamera();
}

std::vector<Ref<InterfaceCamera>> InterfaceCamera::All() {
    return {ShownInterface::cameras.begin(), ShownInterface::cameras.end()};
}

bool InterfaceCamera::IsShowing() const {
    return Enabled() && object.Shown();
}

Rect InterfaceCamera::ScreenExtents() const {
    return Widgets::VisibleArea();
}

Vec3 InterfaceCamera::WorldToViewport(Vec3 world) const {
    const Vec2 share = ScreenExtents().ShareOf({world.x, world.y});
    return {share.x, share.y, world.z};
}

Vec3 InterfaceCamera::ViewportToWorld(Vec3 viewport) const {
    const Vec2 point = ScreenExtents().Point({viewport.x, viewport.y});
    return {point.x, point.y, viewport.z};
}

Vec2 InterfaceCamera::WorldToScreen(Vec3 world) const {
    return Widgets::ToScreen({world.x, world.y});
}

Vec3 InterfaceCamera::ScreenToWorld(Vec2 pixel) const {
    const Vec2 point = Widgets::FromScreen(pixel);
    return {point.x, point.y, 0};
}

void InterfaceCamera::WhenWoken() {
    ShownInterface::cameras.push_back(this);
}

void InterfaceCamera::WhenDestroyed() {
    std::erase(ShownInterface::cameras, this);
}
