#include "game/hud/radar/EnemyPointers.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/Camera.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/hud/markers/KeptClear.h"
#include "game/hud/radar/EnemyPointer.h"
#include "game/hud/radar/MainEnemy.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_CLASS(EnemyPointers, Component, pointerPrefab, fieldSize)

void EnemyPointers::WhenWoken() {
    using enum EventId;
    Dispatcher::Subscribe(TankJoinedBattle, this, &EnemyPointers::OnTankJoinedBattle);
    Dispatcher::Subscribe(TankLeftTheGame, this, &EnemyPointers::OnTankLeftTheGame);
    // The last enemy that fired a missile at the player, or that the player fired one at, gets the main arrow.
    Dispatcher::Subscribe(SecondaryWeaponUsed, this, [this](const SecondaryShot& shot) { MainEnemy::Choose(pointers, shot); });
}

// --- which enemies get an arrow

void EnemyPointers::SelectEnemies() {
    const auto own = BattleController::MyVehicle();
    if (!own || !Camera::Main()) return;

    // 1. The enemies in play, the nearest first. One that joined before the player's vehicle may have turned out to be a friend.
    orderedEnemies.Clear();
    for (const auto& [playerId, pointer] : pointers) {
        const auto& enemy = pointer->Vehicle;
        if (enemy && enemy->IsAvailable() && !enemy->IsMainsFriend())
            orderedEnemies.Add({pointer, (enemy->object.Position() - own->object.Position()).LengthSquared()});
        else
            pointer->object.Active(false);
    }

    // 2. An enemy in view needs no arrow, but counts among the nearest. More distant enemies have smaller and fainter arrows.
    constexpr float smallest = 0.6f;
    int rank = 0, arrows = 0;
    for (const auto& [pointer, SqrDistance] : orderedEnemies) {
        const bool wanted = ++rank <= ENEMIES_IN_VIEW && !Camera::Main()->Shows(pointer->Vehicle->object.Position(), /*margin=*/0);
        if (wanted && !pointer->object.Active()) shown.push_back(pointer);
        pointer->object.Active(wanted);
        pointer->object.pose.scale = Vec3::One * std::max(smallest, std::sqrt(orderedEnemies.begin()->SqrDistance / SqrDistance));
        if (wanted) pointer->Alpha(1 - ALPHA_RATIO * float(arrows++));
    }
    std::erase_if(shown, [](const auto& pointer) { return !pointer || !pointer->object.Active(); });
    Arrange();
}

// Places the arrows side by side on the upper half of the ellipse. Thumbs and the player's vehicle are below.
void EnemyPointers::Arrange() {
    constexpr float width = 90, size = 84, speed = 1800, longestSlide = 300;  // interface units; speed: per second
    const size_t count = shown.size();

    // 1. Sort from left to right by the direction of each arrow. Two that want nearly the same place keep their order, otherwise they
    // would keep swapping.
    std::vector<float> wanted;
    for (size_t i = 0; i < count; ++i) {
        wanted.push_back(std::sin(Clamp(shown[i]->PointTheWay(), -Pi / 2, Pi / 2)) * fieldSize.x);
        for (size_t at = i; at > 0 && wanted[at - 1] > wanted[at] + width; --at) {
            std::swap(wanted[at - 1], wanted[at]);
            std::swap(shown[at - 1], shown[at]);
        }
    }

    // 2. Arrows mustn't overlap. In one layout they make room for each other to the right, in the other to the left. Each arrow goes
    // halfway between its places in the two.
    std::vector<float> right = wanted, left = wanted;
    for (size_t i = 1; i < count; ++i) right[i] = std::max(wanted[i], right[i - 1] + width);
    for (size_t i = count; i-- > 1;) left[i - 1] = std::min(wanted[i - 1], left[i] - width);

    // 3. Arrows slide aside when one comes or goes, and go below the list of kills. An arrow that changes sides jumps, because nobody could
    // follow it.
    const float end = fieldSize.x;
    for (size_t i = 0; i < count; ++i) {
        const float fromLeft = width * float(i), fromRight = width * float(count - 1 - i);
        const float place = Clamp((left[i] + right[i]) / 2, fromLeft - end, end - fromRight);
        Vec3 free{place, std::cos(std::asin(place / end)) * fieldSize.y, 0};
        const auto arrow = [&] { return Box::Around(object.World().Point(free), Vec3::One * size); };
        for (Box sign; !(sign = KeptClear::PictureOver(arrow())).Empty();) free.y -= arrow().max.y - sign.min.y + 1;
        Vec3& at = shown[i]->object.pose.position;
        at = Distance(at, free) > longestSlide ? free : MoveTowards(at, free, speed * Now::frameTime);
    }
}

// --- what happens

void EnemyPointers::OnTankJoinedBattle(int playerId) {
    const auto vehicle = BattleController::Vehicle(playerId);
    if (!vehicle || vehicle->IsMain() || vehicle->IsMainsFriend()) return;

    Ref<EnemyPointer>& pointer = pointers[playerId];
    if (pointer) {
        pointer->Vehicle = vehicle;  // after a reconnection, players join again with a new vehicle
        return;
    }
    pointer = pointerPrefab->object.Copy(&object)->Get<EnemyPointer>();
    pointer->object.Active(false);
    pointer->Init(vehicle);
}

void EnemyPointers::OnTankLeftTheGame(int playerId) {
    if (const auto gone = pointers.extract(playerId)) gone.mapped()->object.Destroy();
}
