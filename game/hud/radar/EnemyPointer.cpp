#include "game/hud/radar/EnemyPointer.h"

#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/math/Maths.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(EnemyPointer, Component)

void EnemyPointer::Init(const Ref<VehicleController>& enemy) {
    Vehicle = enemy;
    sprite = object.GetFirstBelow<BaseSprite>(HiddenToo);
    regularScale = sprite->scale;
    regularColor = sprite->colour;
}

void EnemyPointer::IsMain(bool value) {
    isMain = value;
    sprite->scale = isMain ? regularScale * MAIN_ENEMY_SCALE_MULTIPLIER : regularScale;
    sprite->colour = isMain ? MAIN_ENEMY_COLOR : regularColor;
    Alpha(1);
}

void EnemyPointer::Alpha(float value) {
    for (const auto& part : object.GetBelow<BaseSprite>(HiddenToo)) part->colour.a = isMain ? 1 : value;
}

// The way to turn in order to see the enemy. If the enemy is nearly behind, both ways are equally long, and the arrow stays on its side.
float EnemyPointer::PointTheWay() {
    constexpr float behind = 2.8f;  // radians from straight ahead
    const Vec3 seen = Camera::Main()->View().camera.PointInside(Vehicle->object.Position());
    float right = std::atan2(seen.x, seen.z);
    if (std::abs(right) > behind) right = std::copysign(right, object.pose.rotation.Up().x);  // the arrow still has its last rotation
    const float up = std::atan2(seen.y, std::hypot(seen.x, seen.z)), way = std::atan2(right, up);
    object.pose.rotation = Quat::Euler(0, 0, -way * Degrees);
    return way;
}
