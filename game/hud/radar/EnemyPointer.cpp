#include "game/hud/radar/EnemyPointer.h"

#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/hud/markers/ScreenPoint.h"
#include "game/hud/radar/EnemyPointers.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(EnemyPointer, Component)

void EnemyPointer::Init(const Ref<VehicleController>& enemy) {
    Vehicle = enemy;
    sprite = object.GetFirstBelow<BaseSprite>(true);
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
    for (const auto& part : object.GetBelow<BaseSprite>(true)) part->colour.a = isMain ? 1 : value;
}

// The ellipse is open below, where the own vehicle and the thumbs are.
void EnemyPointer::Place() {
    if (!Vehicle) return;
    const float place = Clamp(PointTheWay(object, Vehicle->object.Position()), -Pi / 2, Pi / 2);
    object.pose.position = {std::sin(place) * EnemyPointers::FieldSize.x, std::cos(place) * EnemyPointers::FieldSize.y, 0};
}
