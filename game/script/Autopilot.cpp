#include "game/script/Autopilot.h"

#include <algorithm>
#include <cmath>

#include "engine/input/RawInput.h"
#include "engine/math/Maths.h"
#include "engine/navigation/Navigation.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/options/Game.h"
#include "game/options/GameDataEditions.h"
#include "game/training/BattleTutorial.h"
#include "game/vehicles/base/VehicleController.h"

namespace {
constexpr double reactionTime = 0.2, clumsyReactionTime = 0.6;  // seconds for which it keeps the same keys pressed

// Degrees to the right.
float Bearing(const SceneObject& from, Vec3 to) {
    const Vec3 way = from.World().PointInside(to);
    return std::atan2(way.x, way.z) * Degrees;
}
}

Ref<VehicleController> Autopilot::NearestEnemy() {
    const auto me = BattleController::MyVehicle();
    Ref<VehicleController> nearest;
    const auto distance = [&](const auto& other) { return Distance(other->object.Position(), me->object.Position()); };
    for (const auto& [id, other] : BattleController::allVehicles)
        if (me && other && other != me && other->IsAvailable() && !other->IsMainsFriend() &&
            (!nearest || distance(other) < distance(nearest)))
            nearest = other;
    return nearest;
}

void Autopilot::EachFrame() {
    if (Now::time < nextLook) return;
    nextLook = Now::time + (isClumsy ? clumsyReactionTime : reactionTime);
    std::set<Key> keys;
    const auto me = BattleController::MyVehicle(), enemy = NearestEnemy();
    const auto tutor = BattleTutorial::Instance;
    const Ref<SceneObject> shown = tutor ? tutor->ArrowTarget() : nullptr, goal = shown || !enemy ? shown : &enemy->object;
    const bool isLost = isClumsy && !tutor;
    if (!goal || !me->IsAvailable()) return Hold(keys);  // where there is a goal, there is `me`
    if (isLost && GameData::IsGame(flying) && GoAstray()) {
        keys = wandering;
    } else if (GameData::IsGame(helicopters)) {
        Hover(*me, goal->Position(), keys);
    } else if (GameData::IsGame(flying)) {
        Fly(*me, goal->Position(), keys);
    } else {
        isLost ? Wander(keys) : Drive(*me, goal->Position(), keys);
        Aim(*me, goal->Position(), keys);
    }
    Hold(keys);
}

void Autopilot::Drive(VehicleController& me, Vec3 goal, std::set<Key>& keys) {
    constexpr float range = 50, reached = 4, straight = 8, sharp = 45;  // metres, degrees
    constexpr double patience = 5, backing = 1.5;                       // seconds
    const Vec3 here = me.object.Position();
    const bool stands = me.TargetAimed() && Distance(here, me.TargetPosition()) < range;

    // 1. Back up when stuck.
    if (stands || std::abs(me.CurrentSpeed()) > 1) lastRolled = Now::time;
    if (Now::time > lastRolled + patience) lastRolled = backsUntil = Now::time + backing;  // patience starts again after that
    if (Now::time < backsUntil) keys.insert({Key::S, Key::D});
    if (Now::time < backsUntil || stands) return;

    // 2. Drive to the next corner of the path.
    Navigation::FindPath(here, goal, Navigation::AllAreas, path);
    const auto corner = std::ranges::find_if(path.corners, [&](Vec3 one) { return Distance(one, here) > reached; });
    const float bearing = Bearing(me.object, corner == path.corners.end() ? goal : *corner);
    if (std::abs(bearing) > straight) keys.insert(bearing > 0 ? Key::D : Key::A);
    if (std::abs(bearing) < sharp) keys.insert(Key::W);
}

void Autopilot::Wander(std::set<Key>& keys) {
    if (Now::time > wandersUntil) {
        wandersUntil = Now::time + MiscTools::RandomBetween(1.5f, 3.5f);
        const int choice = MiscTools::RandomBelow(5);
        wandering = {choice == 0 ? Key::S : Key::W};
        if (choice == 1) wandering.insert(Key::A);
        if (choice == 2) wandering.insert(Key::D);
    }
    keys.insert(wandering.begin(), wandering.end());
}

// It circles until it notices somebody, by chance in one look out of three. That way it destroys eight planes in five minutes, like people
// who fly for the first time.
bool Autopilot::GoAstray() {
    constexpr int looksUntilFound = 3;
    if (Now::time > wandersUntil) {
        wandersUntil = Now::time + MiscTools::RandomBetween(3.0f, 8.0f);
        wandering.clear();
        if (MiscTools::RandomBelow(looksUntilFound) > 0) wandering.insert(MiscTools::RandomBelow(2) ? Key::Left : Key::Right);
    }
    return !wandering.empty();
}

void Autopilot::Aim(VehicleController& me, Vec3 goal, std::set<Key>& keys) {
    constexpr float closeEnough = 2, tooSoon = 15;  // degrees; a clumsy one already shoots within `tooSoon`
    if (me.TargetAimed()) keys.insert(Key::Space);
    if ((me.TargetAimed() && !isClumsy) || !me.Turret()) return;
    if (isClumsy && std::abs(Bearing(*me.Turret(), goal)) < tooSoon) keys.insert(Key::Space);
    if (const float bearing = Bearing(*me.Turret(), goal); std::abs(bearing) > closeEnough) keys.insert(bearing > 0 ? Key::E : Key::Q);
}

void Autopilot::Fly(VehicleController& me, Vec3 goal, std::set<Key>& keys) {
    constexpr float straight = 8;                 // degrees
    const float near = NearestEnemy() ? 300 : 0;  // metres; any closer it slows down, to turn with an enemy; a bonus doesn't move
    const Vec3 way = me.object.World().PointInside(goal);
    const float bearing = Bearing(me.object, goal), elevation = 90 - Angle(way, Vec3::Up);
    if (std::abs(bearing) > straight) keys.insert(bearing > 0 ? Key::Right : Key::Left);
    if (std::abs(elevation) > straight) keys.insert(elevation > 0 ? Key::Up : Key::Down);
    keys.insert(way.Length() > near ? Key::W : Key::S);
    if (me.TargetAimed() && !held.contains(Key::Space)) keys.insert(Key::Space);  // a missile needs a new key press
}

void Autopilot::Hover(VehicleController& me, Vec3 goal, std::set<Key>& keys) {
    constexpr float straight = 12;                                 // degrees
    const bool isBonus = !NearestEnemy();                          // without enemies, the only goal is the tutorial's bonus
    const float near = isBonus ? 0 : 60, level = isBonus ? 2 : 8;  // metres
    const Vec3 way = goal - me.object.Position();
    if (const float bearing = Bearing(me.object, goal); std::abs(bearing) > straight) keys.insert(bearing > 0 ? Key::Right : Key::Left);
    if (std::abs(way.y) > level) keys.insert(way.y > 0 ? Key::W : Key::S);
    if (way.Length() > near) keys.insert(Key::Up);
    if (me.TargetAimed()) keys.insert(Key::Space);
}

void Autopilot::Hold(const std::set<Key>& keys) {
    for (Key key : held)
        if (!keys.contains(key)) RawInput::Take({RawEvent::Kind::KeyUp, int(key)});
    for (Key key : keys)
        if (!held.contains(key)) RawInput::Take({RawEvent::Kind::KeyDown, int(key)});
    held = keys;
}
