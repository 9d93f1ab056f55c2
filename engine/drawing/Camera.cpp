/*
 * Turns a camera component into the View to draw with, and converts points between the world and
 * the screen's pixels. Both rest on PictureOf, the part of the screen that the camera fills.
 * Enabled cameras are kept in SceneDrawing's list, sorted by depth.
 */
#include "engine/drawing/Camera.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/drawing/SceneDrawing.h"
#include "engine/host/Screen.h"
#include "engine/math/Maths.h"

SCENE_RECORD(Rect, x, y, width, height)
SCENE_CLASS(Camera, Component, fieldOfView, orthographic, halfHeight, nearest, farthest, depth, background, backgroundColour, screen)

// Screens wider than 16:9 show the game in their middle.
static Rect UsedScreen() {
    // At 2400 x 1080 the aspect is 2.22, so 0.8 of the width is used and 0.1 stays free on either
    // side. Narrower screens are used whole.
    const float aspect = float(Screen::Width()) / float(Screen::Height()), used = std::min(1.f, 16 / 9.f / aspect);
    return {(1 - used) / 2, 0, used, 1};
}

// In shares of the screen.
static Rect PictureOf(const Camera& camera) {
    // The camera's own rectangle is relative to the used part: its right half, from 0.5, begins at
    // 0.1 + 0.5 * 0.8 = 0.5 of that screen and is 0.4 wide.
    const Rect used = UsedScreen(), &own = camera.screen;
    return {used.x + own.x * used.width, used.y + own.y * used.height, own.width * used.width, own.height * used.height};
}

Ref<Camera> Camera::Main() {
    // The list is sorted, so among several tagged cameras the one with the lowest depth wins.
    for (Camera* camera : SceneDrawing::Cameras())
        if (camera->object.tag == "MainCamera") return camera;
    return {};
}

float Camera::Aspect() const {
    const Rect picture = PictureOf(*this);
    // At least one pixel high, so that an empty picture doesn't divide by zero.
    return picture.width * float(Screen::Width()) / std::max(picture.height * float(Screen::Height()), 1.f);
}

View Camera::View() const {
    ::View view;
    view.camera = object.World();
    // At 0 or 180 degrees a perspective has no usable projection.
    view.fieldOfView = Clamp(fieldOfView, 1, 179);
    view.orthographic = orthographic;
    view.halfHeight = halfHeight;
    view.nearest = nearest;
    view.farthest = farthest;
    view.aspect = Aspect();
    view.screen = PictureOf(*this);
    view.background = background;
    view.backgroundColour = backgroundColour;
    return view;
}

Vec3 Camera::WorldToScreen(Vec3 world) const {
    const Vec3 viewport = WorldToViewport(world);
    // From shares of the picture to shares of the screen, then to pixels. The third coordinate
    // passes through unchanged; ScreenToWorld takes the same steps backwards.
    const Vec2 share = PictureOf(*this).Point({viewport.x, viewport.y});
    return {share.x * float(Screen::Width()), share.y * float(Screen::Height()), viewport.z};
}

Vec3 Camera::ScreenToWorld(Vec3 screen) const {
    const Vec2 share = PictureOf(*this).ShareOf({screen.x / float(Screen::Width()), screen.y / float(Screen::Height())});
    return ViewportToWorld({share.x, share.y, screen.z});
}

void Camera::WhenEnabled() {
    auto& cameras = SceneDrawing::Cameras();
    // Behind cameras of equal depth, so those keep the order in which they were enabled. The depth
    // counts as it is at this moment.
    cameras.insert(std::ranges::upper_bound(cameras, depth, {}, &Camera::depth), this);
}

void Camera::WhenDisabled() {
    std::erase(SceneDrawing::Cameras(), this);
}
