#include "game/hud/radar/EnemyPointers.h"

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

// His name is then in the picture, too. An arrow would stand over him, and point elsewhere.
bool EnemyPointers::EnemyInView(VehicleController& enemy) {
    constexpr float margin = 0.05f;
    return Camera::Main()->Shows(enemy.IndicatorPointPosition(), margin);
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

    // 2. One that is in view needs no arrow, but counts among the nearest.
    const bool wantsArrows = !LessonShowsWay();
    int rank = 0, shown = 0;
    for (const EnemyInfo& enemy : orderedEnemies) {
        VehicleController& vehicle = *enemy.pointer->Vehicle;
        const bool wanted = wantsArrows && ++rank <= ENEMIES_IN_VIEW && !EnemyInView(vehicle);
        if (wanted) enemy.pointer->Alpha(1 - ALPHA_RATIO * static_cast<float>(shown++));
        enemy.pointer->object.Active(wanted);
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
