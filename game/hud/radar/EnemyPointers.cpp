#include "game/hud/radar/EnemyPointers.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/data/SceneClass.h"
#include "engine/drawing/Camera.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/hud/radar/EnemyPointer.h"
#include "game/hud/radar/MainEnemy.h"
#include "game/tutorial/battle/BattleTutorial.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(EnemyPointers, Component, pointerPrefab, fieldSize)

void EnemyPointers::WhenWoken() {
    FieldSize = fieldSize;
    using enum EventId;
    Dispatcher::Subscribe(MainTankAppeared, {this, &EnemyPointers::SelectEnemies});
    Dispatcher::Subscribe(TankJoinedBattle, {this, &EnemyPointers::OnTankJoinedBattle});
    Dispatcher::Subscribe(TankAvailabilityChanged, {this, &EnemyPointers::OnTankAvailabilityChanged});
    Dispatcher::Subscribe(TankLeftTheGame, {this, &EnemyPointers::OnTankLeftTheGame});
    Dispatcher::Subscribe(SecondaryWeaponUsed, {this, &EnemyPointers::OnSecondaryWeaponUsed});
    CallEvery(0.2, &EnemyPointers::SelectEnemies);
}

// --- whom to point at

void EnemyPointers::EnemyInfo::RefreshDistance() {
    SqrDistance = (pointer->Vehicle->object.Position() - BattleController::MyVehicle()->object.Position()).LengthSquared();
}

bool EnemyPointers::EnemyInView(VehicleController& enemy) {
    return Camera::Main()->Shows(enemy.object.Position(), 0);
}

// The lesson's own arrow shows one way to turn, and a second one beside it would show another.
static bool LessonShowsWay() {
    const auto lesson = BattleTutorial::Instance;
    return lesson && lesson->ArrowTarget();
}

void EnemyPointers::SelectEnemies() {
    if (!BattleController::MyVehicle() || !Camera::Main()) return;

    // 1. Those in play, the nearest first. Who joined before the own vehicle may have turned out to be a friend.
    orderedEnemies.Clear();
    for (EnemyInfo& enemy : enemies) {
        const auto& vehicle = enemy.pointer->Vehicle;
        if (vehicle && vehicle->IsAvailable() && !vehicle->IsMainsFriend()) {
            enemy.RefreshDistance();
            orderedEnemies.Add(enemy);
        } else {
            enemy.pointer->object.Active(false);
        }
    }

    // 2. One that is in view needs no arrow, but counts among the nearest. Nor does one to whom a nearer one's arrow leads. An arrow is as
    // much smaller as its enemy is farther than the nearest.
    constexpr float width = 90, smallest = 0.6f;
    const bool wantsArrows = !LessonShowsWay();
    int rank = 0;
    float nearest = 0;
    std::vector<Vec3> shown;
    for (const EnemyInfo& enemy : orderedEnemies) {
        SceneObject& arrow = enemy.pointer->object;
        enemy.pointer->Place();
        const float room = arrow.Active() ? width : 1.5f * width;  // so that it doesn't come and go
        const bool wanted = wantsArrows && ++rank <= ENEMIES_IN_VIEW && !EnemyInView(*enemy.pointer->Vehicle) &&
                            std::ranges::none_of(shown, [&](Vec3 other) { return Distance(other, arrow.pose.position) < room; });
        arrow.Active(wanted);
        if (rank == 1) nearest = enemy.SqrDistance;
        if (!wanted) continue;
        enemy.pointer->Alpha(1 - ALPHA_RATIO * static_cast<float>(shown.size()));
        arrow.pose.scale = Vec3::One * std::max(smallest, std::sqrt(nearest / enemy.SqrDistance));
        shown.push_back(arrow.pose.position);
    }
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
    enemies.push_back({pointer});
    SelectEnemies();
}

void EnemyPointers::OnTankAvailabilityChanged(EventId, EventInfo* info) {
    const auto change = AvailabilityChange::Of(info);
    const auto pointer = change ? CollectionExtensions::GetValueOrDefault(pointers, change->playerId) : nullptr;
    if (pointer && !change->isAvailable) pointer->object.Active(false);
}

void EnemyPointers::OnTankLeftTheGame(EventId, EventInfo* info) {
    const auto player = AboutPlayer::Of(info);
    const auto pointer = player ? CollectionExtensions::GetValueOrDefault(pointers, player->playerId) : nullptr;
    if (!pointer) return;
    enemies.remove_if([&](const EnemyInfo& enemy) { return enemy.pointer == pointer; });
    pointers.erase(player->playerId);
    pointer->object.Destroy();
}

void EnemyPointers::OnSecondaryWeaponUsed(EventId, EventInfo* info) {
    MainEnemy::Choose(pointers, info);
}
