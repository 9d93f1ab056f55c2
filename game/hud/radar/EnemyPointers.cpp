#include "game/hud/radar/EnemyPointers.h"

#include <algorithm>
#include <cmath>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/Camera.h"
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
    // The enemy at whom the player has fired a missile, or who has fired one at him, gets the main arrow.
    Dispatcher::Subscribe(SecondaryWeaponUsed, {this, [this](const SecondaryShot& shot) { MainEnemy::Choose(pointers, shot); }});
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

    // 2. An enemy in view needs no arrow, but counts among the nearest. The farther he is, the smaller and fainter is his arrow.
    // While a lesson shows an arrow of its own there are none, for they would lead elsewhere.
    constexpr float smallest = 0.6f;
    const auto lesson = BattleTutorial::Instance;
    int rank = lesson && lesson->ArrowTarget() ? ENEMIES_IN_VIEW : 0, arrows = 0;
    for (const auto& [pointer, SqrDistance] : orderedEnemies) {
        const bool wanted = ++rank <= ENEMIES_IN_VIEW && !Camera::Main()->Shows(pointer->Vehicle->object.Position(), /*margin=*/0);
        if (wanted && !pointer->object.Active()) shown.push_back(pointer);
        pointer->object.Active(wanted);
        pointer->object.pose.scale = Vec3::One * std::max(smallest, std::sqrt(orderedEnemies.begin()->SqrDistance / SqrDistance));
        if (wanted) pointer->Alpha(1 - ALPHA_RATIO * static_cast<float>(arrows++));
    }
    std::erase_if(shown, [](const auto& pointer) { return !pointer || !pointer->object.Active(); });
    Arrange();
}

// Side by side on the ellipse's upper half: below are thumbs and the own vehicle.
void EnemyPointers::Arrange() {
    constexpr float width = 90, speed = 1800, longestSlide = 300;  // interface units; the speed in a second
    const size_t count = shown.size();

    // 1. From left to right, by the angle to which each arrow turns. Two that want nearly the same place keep their order, or they would
    // jump to and fro.
    std::vector<float> wanted;
    for (size_t i = 0; i < count; ++i) {
        wanted.push_back(std::sin(Clamp(shown[i]->PointTheWay(), -Pi / 2, Pi / 2)) * fieldSize.x);
        for (size_t at = i; at > 0 && wanted[at - 1] > wanted[at] + width; --at) {
            std::swap(wanted[at - 1], wanted[at]);
            std::swap(shown[at - 1], shown[at]);
        }
    }

    // 2. Half way between two layouts: in one they make room for each other to the right, in the other to the left.
    std::vector<float> right = wanted, left = wanted;
    for (size_t i = 1; i < count; ++i) right[i] = std::max(wanted[i], right[i - 1] + width);
    for (size_t i = count; i-- > 1;) left[i - 1] = std::min(wanted[i - 1], left[i] - width);

    // 3. They slide aside when one comes or goes. An arrow that changes sides leaps: nobody could follow it.
    const float end = fieldSize.x;
    for (size_t i = 0; i < count; ++i) {
        const float fromLeft = width * static_cast<float>(i), fromRight = width * static_cast<float>(count - 1 - i);
        const float place = Clamp((left[i] + right[i]) / 2, fromLeft - end, end - fromRight);
        Vec3& at = shown[i]->object.pose.position;
        at.x = std::abs(place - at.x) > longestSlide ? place : MoveTowards(at.x, place, speed * Now::frameTime);
        at.y = std::cos(std::asin(at.x / end)) * fieldSize.y;
    }
}

// --- what happens

void EnemyPointers::OnTankJoinedBattle(int playerId) {
    const auto vehicle = BattleController::Vehicle(playerId);
    if (!vehicle || vehicle->IsMain() || vehicle->IsMainsFriend()) return;

    Ref<EnemyPointer>& pointer = pointers[playerId];
    if (pointer) {
        pointer->Vehicle = vehicle;  // after a reconnection he joins again, in a new one
        return;
    }
    pointer = pointerPrefab->object.Copy(&object)->Get<EnemyPointer>();
    pointer->object.Active(false);
    pointer->Init(vehicle);
}

void EnemyPointers::OnTankLeftTheGame(int playerId) {
    if (const auto gone = pointers.extract(playerId)) gone.mapped()->object.Destroy();
}
