#include "engine/drawing/scene/Camera.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/drawing/ScreenArea.h"
#include "engine/drawing/scene/SceneDrawing.h"
#include "engine/math/Maths.h"

SCENE_CLASS(Camera, Component, fieldOfView, orthographic, halfHeight, nearest, farthest, depth, background, backgroundColour, screen)

// The part (0..1) of the screen that the camera fills. On very wide screens the game uses only the middle.
static Rect PictureOf(const Camera& camera) {
    const Rect used = ScreenArea::Used(), &own = camera.screen;
    return {used.x + own.x * used.width, used.y + own.y * used.height, own.width * used.width, own.height * used.height};
}

Ref<Camera> Camera::Main() {
    for (Camera* camera : SceneDrawing::Cameras())
        if (camera->object.tag == "MainCamera") return camera;
    return {};
}

float Camera::Aspect() const {
    const Rect picture = PictureOf(*this);
    return picture.width * ScreenArea::Size().x / std::max(picture.height * ScreenArea::Size().y, 1.f);
}

View Camera::View() const {
    ::View view;
    view.camera = object.World();
    view.fieldOfView = Clamp(fieldOfView, 1, 179);
    view.orthographic = orthographic;
    view.halfHeight = halfHeight;
    view.nearest = nearest;
    view.farthest = farthest;
    view.aspect = Aspect();
    view.screen = PictureOf(*this);
    view.background = background;
    view.backgroundColour = backgroundColour;
    view.things = things;
    view.lens = lens;
    view.subject = subject;
    return view;
}

Vec3 Camera::WorldToScreen(Vec3 world) const {
    const Vec3 viewport = WorldToViewport(world);
    const Vec2 pixel = PictureOf(*this).Point({viewport.x, viewport.y}) * ScreenArea::Size();
    return {pixel.x, pixel.y, viewport.z};
}

Vec3 Camera::ScreenToWorld(Vec3 screen) const {
    const Vec2 size = ScreenArea::Size(), share = PictureOf(*this).ShareOf({screen.x / size.x, screen.y / size.y});
    return ViewportToWorld({share.x, share.y, screen.z});
}

bool Camera::Shows(Vec3 world, float margin) const {
    const Vec3 seen = WorldToViewport(world);
    return seen.z > 0 && std::min(seen.x, 1 - seen.x) > margin && std::min(seen.y, 1 - seen.y) > margin;
}

void Camera::WhenEnabled() {
    SceneDrawing::Cameras().push_back(this);
}

void Camera::WhenDisabled() {
    std::erase(SceneDrawing::Cameras(), this);
}
