#include "game/hud/markers/ScreenPoint.h"
#include "game/options/GameData.h"

#include "engine/drawing/scene/Camera.h"
#include "engine/widgets/InterfaceCamera.h"

std::optional<Vec3> ScreenPoint(Vec3 world) {
    const auto scene = Camera::Main();
    const auto screen = GameData::CurSceneGuiCamera();
    if (!scene || !screen) return {};
    const Vec3 viewport = scene->WorldToViewport(world);
    if (viewport.z <= 0) return {};
    return screen->ViewportToWorld({viewport.x, viewport.y, 0});
}
