#include "game/hud/radar/EnemyPointer.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"
#include "game/hud/markers/KeptClear.h"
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
    Vec2 place = (side == Vec2{} ? Vec2{0, -1} : side) * EnemyPointers::FieldSize;  // right behind: any way is as good

    // On a narrow screen it could be under a thumb's button: it comes nearer.
    constexpr float nearest = 0.5f, step = 0.95f;
    constexpr Vec3 half{30, 30, 1000};  // of the arrow
    const std::vector<Box> buttons = KeptClear::Areas();
    const auto isHidden = [&](Vec2 at) {
        const Vec3 middle = object.Parent()->World().Point({at.x, at.y, 0});
        return std::ranges::any_of(buttons, [&](const Box& button) { return button.Overlaps({middle - half, middle + half}); });
    };
    for (float share = 1; share > nearest && isHidden(place); share *= step) place = place * step;
    object.pose.position = {place.x, place.y, 0};
    object.pose.rotation = Quat::Euler(0, 0, std::atan2(-place.x, place.y) * Degrees);
}
