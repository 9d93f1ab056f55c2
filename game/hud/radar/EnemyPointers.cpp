#include "game/hud/radar/EnemyPointers.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/drawing/Camera.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/radar/EnemyPointer.h"
#include "game/hud/radar/MainEnemy.h"
#include "game/tutorial/battle/BattleTutorial.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(EnemyPointers, Component, pointerPrefab, fieldSize)

void EnemyPointers::WhenWoken() {
    using enum EventId;
    Dispatcher::Subscribe(TankJoinedBattle, {this, &EnemyPointers::OnTankJoinedBattle});
    Dispatcher::Subscribe(TankLeftTheGame, {this, &EnemyPointers::OnTankLeftTheGame});
    Dispatcher::Subscribe(SecondaryWeaponUsed, {this, &EnemyPointers::OnSecondaryWeaponUsed});
}

// --- whom to point at

void EnemyPointers::SelectEnemies() {
    const auto own = BattleController::MyVehicle();
    if (!own || !Camera::Main()) return;

    // 1. Those in play, the nearest first. Who joined before the own vehicle may have turned out to be a friend.
    orderedEnemies.Clear();
    for (const auto& [playerId, pointer] : pointers) {
        const auto& enemy = pointer->Vehicle;
        if (enemy && enemy->IsAvailable() && !enemy->IsMainsFriend())
            orderedEnemies.Add({pointer, (enemy->object.Position() - own->object.Position()).LengthSquared()});
        else
            pointer->object.Active(false);
    }

    // 2. One that is in view needs no arrow, but counts among the nearest. The farther he is, the smaller is his arrow.
    constexpr float smallest = 0.6f;
    const auto lesson = BattleTutorial::Instance;
    int rank = lesson && lesson->ArrowTarget() ? ENEMIES_IN_VIEW : 0;  // beside the lesson's own arrow another one would show another way
    shown.clear();
    for (const auto& [pointer, SqrDistance] : orderedEnemies) {
        const bool wanted = ++rank <= ENEMIES_IN_VIEW && !Camera::Main()->Shows(pointer->Vehicle->object.Position(), 0);
        pointer->object.Active(wanted);
        pointer->object.pose.scale = Vec3::One * std::max(smallest, std::sqrt(orderedEnemies.begin()->SqrDistance / SqrDistance));
        if (wanted) Show(*pointer);
    }
}

// On the ellipse's upper half: below are thumbs and the own vehicle. It moves aside where a nearer enemy's arrow stands, and changes to the
// other side of that only for a much shorter way.
void EnemyPointers::Show(EnemyPointer& arrow) {
    constexpr float end = Pi / 2, step = 0.02f, width = 100;
    Pose& pose = arrow.object.pose;
    const auto hasRoom = [&](const auto& other) {
        return Distance(other->object.pose.position, pose.position) >= width * (other->object.pose.scale.x + pose.scale.x) / 2;
    };
    const auto fits = [&](float place) {
        pose.position = {std::sin(place) * fieldSize.x, std::cos(place) * fieldSize.y, 0};
        return std::abs(place) <= end && std::ranges::all_of(shown, hasRoom);
    };
    const float place = Clamp(arrow.PointTheWay(), -end, end), side = std::copysign(1.f, pose.position.x - std::sin(place) * fieldSize.x);
    for (float way = 0; way < 2 * end && !fits(place + side * way) && !fits(place - side * way / 2);) way += step;

    arrow.Alpha(1 - ALPHA_RATIO * static_cast<float>(shown.size()));
    shown.push_back(&arrow);
}

// --- what happens

void EnemyPointers::OnTankJoinedBattle(EventId, EventInfo* info) {
    const auto player = AboutPlayer::Of(info);
    const auto vehicle = player ? BattleController::Vehicle(player->playerId) : nullptr;
    if (!vehicle || vehicle->IsMain() || vehicle->IsMainsFriend()) return;

    Ref<EnemyPointer>& pointer = pointers[player->playerId];
    if (pointer) {
        pointer->Vehicle = vehicle;  // after a reconnection he joins again, in a new one
        return;
    }
    pointer = pointerPrefab->object.Copy(&object)->Get<EnemyPointer>();
    pointer->object.Active(false);
    pointer->Init(vehicle);
}

void EnemyPointers::OnTankLeftTheGame(EventId, EventInfo* info) {
    const auto player = AboutPlayer::Of(info);
    if (!player) return;
    if (const auto gone = pointers.extract(player->playerId)) gone.mapped()->object.Destroy();
}

void EnemyPointers::OnSecondaryWeaponUsed(EventId, EventInfo* info) {
    MainEnemy::Choose(pointers, info);
}
