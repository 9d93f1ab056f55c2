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

namespace {
Vec3 OnEllipse(float degrees) {
    return Quat::Euler(0, 0, -degrees).Up() * Vec3{EnemyPointers::FieldSize.x, EnemyPointers::FieldSize.y, 0};
}

// The ellipse is open below, where the own vehicle is, and on a narrow screen it ends above the thumbs' buttons. In degrees from the top;
// `side` has the sign of the half that it is asked about.
float EndOfEllipse(const Pose& field, float side) {
    constexpr int lowest = 126, step = 6;  // there an arrow that points to the side stands level
    constexpr float size = 60;
    const std::vector<Box> buttons = KeptClear::Areas();
    int end = 60;
    for (; end < lowest; end += step) {
        const Box arrow = Box::Around(field.Point(OnEllipse(std::copysign(end + step, side))), field.scale * size);
        if (std::ranges::any_of(buttons, [&](const Box& button) { return button.Overlaps(arrow); })) break;
    }
    return end;
}
}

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
    const float way = std::atan2(seen.x, flies ? seen.y : seen.z);
    object.pose.rotation = Quat::Euler(0, 0, -way * Degrees);

    // Arrows that point farther down stand closer together at the ellipse's ends. One that points nearly straight down stays on its side.
    constexpr float down = 2.6f;  // radians from the top
    const float side = std::abs(way) < down ? way : object.pose.position.x;
    object.pose.position = OnEllipse(std::copysign(EndOfEllipse(object.Parent()->World(), side) * std::sin(way / 2), side));
}
