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
    PlaceArrows();
}

// --- where the arrows stand

// Each shows the way to its enemy as exactly as its neighbours leave it room: arrows on each other look like one.
void EnemyPointers::PlaceArrows() {
    if (!BattleController::MyVehicle()) return;
    std::vector<Arrow> arrows;
    for (const EnemyInfo& enemy : enemies)
        if (enemy.pointer->object.Active() && enemy.pointer->Vehicle) arrows.push_back({enemy.pointer, enemy.pointer->Way()});
    if (arrows.empty()) return;

    std::ranges::sort(arrows, {}, &Arrow::way);
    BeginBehindWidestGap(arrows);
    MakeRoom(arrows);
    for (const Arrow& arrow : arrows) arrow.pointer->StandAt(arrow.way);
}

// There the ring can be cut open: the few arrows never push each other so far.
void EnemyPointers::BeginBehindWidestGap(std::vector<Arrow>& arrows) {
    size_t first = 0;
    float widest = arrows.front().way + 360 - arrows.back().way;
    for (size_t i = 1; i < arrows.size(); ++i)
        if (const float gap = arrows[i].way - arrows[i - 1].way; gap > widest) widest = gap, first = i;
    for (size_t i = 0; i < first; ++i) arrows[i].way += 360;
    std::ranges::rotate(arrows, arrows.begin() + static_cast<std::ptrdiff_t>(first));
}

void EnemyPointers::MakeRoom(std::vector<Arrow>& arrows) {
    // 1. Arrows that meet become a group, which stands where its members on average want it.
    struct Group {
        float first;  // where its first arrow stands
        int size;

        float End() const { return first + ARROW_ROOM * static_cast<float>(size); }
    };
    std::vector<Group> groups;
    for (const Arrow& arrow : arrows) {
        Group group{arrow.way, 1};
        while (!groups.empty() && groups.back().End() > group.first) {
            const Group before = groups.back();
            const float shift =
                (group.first - before.End()) * static_cast<float>(group.size) / static_cast<float>(before.size + group.size);
            group = {before.first + shift, before.size + group.size};
            groups.pop_back();
        }
        groups.push_back(group);
    }

    // 2. In it they stand side by side.
    auto arrow = arrows.begin();
    for (const Group& group : groups)
        for (int i = 0; i < group.size; ++i) (arrow++)->way = group.first + ARROW_ROOM * static_cast<float>(i);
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
