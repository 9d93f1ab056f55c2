#include "game/hud/markers/ScreenPoint.h"

#include <cmath>

#include "engine/drawing/Camera.h"
#include "engine/math/Maths.h"
#include "engine/objects/SceneObject.h"
#include "engine/sprites/InterfaceCamera.h"
#include "game/foundation/options/GameData.h"

std::optional<Vec3> ScreenPoint(Vec3 world) {
    const auto scene = Camera::Main();
    const auto screen = GameData::CurSceneGuiCamera();
    if (!scene || !screen) return {};
    const Vec3 viewport = scene->WorldToViewport(world);
    if (viewport.z <= 0) return {};
    return screen->ViewportToWorld({viewport.x, viewport.y, 0});
}

float PointTheWay(SceneObject& arrow, Vec3 world) {
    constexpr float behind = 2.8f;  // radians from straight ahead
    const auto camera = Camera::Main();
    if (!camera) return 0;
    const Vec3 seen = camera->View().camera.PointInside(world);
    float right = std::atan2(seen.x, seen.z);
    if (std::abs(right) > behind) right = std::copysign(right, arrow.pose.rotation.Up().x);
    const float way = std::atan2(right, std::atan2(seen.y, std::hypot(seen.x, seen.z)));
    arrow.pose.rotation = Quat::Euler(0, 0, -way * Degrees);
    return way;
}
