#include "game/hud/radar/EnemyPointer.h"

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"
#include "game/hud/radar/EnemyPointers.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/flying/FlightController.h"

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

void EnemyPointer::Place() {
    const auto own = BattleController::MyVehicle();
    if (!own || !Vehicle) return;
    const Vec3 seen = own->object.World().PointInside(Vehicle->object.Position());
    const bool flies = bool(own.As<FlightController>());  // who drives has enemies ahead and behind, not above
    const Vec2 side = Vec2{seen.x, flies ? seen.y : seen.z}.Normalised();
    const Vec2 place = (side == Vec2{} ? Vec2{0, -1} : side) * EnemyPointers::FieldSize;  // right behind: any way is as good
    object.pose.position = {place.x, place.y, 0};
    object.pose.rotation = Quat::Euler(0, 0, std::atan2(-place.x, place.y) * Degrees);
}
