#include "game/battle/course/SpawnPoints.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numeric>

#include "engine/data/SceneClass.h"
#include "engine/objects/Now.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Physics.h"
#include "game/battle/course/BattleController.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/link/profile/GameDataModes.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/flying/FlightController.h"

SCENE_CLASS(SpawnPoints, Component)

// Most maps have no separate points for team battles. If each team started at its own end, all would fight between the two, and players who
// kept to the sides would meet nobody.
void SpawnPoints::WhenWoken() {
    const bool teamsHaveTheirOwn = GameData::IsTeamMode() && Scenes::Find("SpawnPoints_T");
    const bool isForThisMode = object.name.ends_with(teamsHaveTheirOwn ? "_T" : "_D");
    object.Active(isForThisMode);
    if (!isForThisMode || instance) return;
    instance = this;
    CollectPoints();
}

void SpawnPoints::CollectPoints() {
    const auto first = object.Child("0"), second = object.Child("1");
    if (!first || (!second && object.name.ends_with("_T")))
        return DT::LogError(
            "SpawnPoints Parent not found! The object SpawnPoints must contains object <0> in both modes and object <1> only "
            "in team mode.");
    Points.push_back(first->Children());
    if (second || GameData::IsTeamMode()) Points.push_back((second ? second : first)->Children());
    for (const auto& points : Points) pointsLastUsingTime.emplace_back(points.size(), 0);
}

namespace {
// Points hang high above the ground where their vehicles end up, so heights are ignored.
float DistanceOnGround(const Ref<SceneObject>& point, const Ref<VehicleController>& vehicle) {
    return ProjectOnPlane(vehicle->object.Position() - point->Position(), Vec3::Up).Length();
}
}

bool SpawnPoints::FastCheckPointAccessibility(const Ref<SceneObject>& point) {
    return std::ranges::none_of(BattleController::allVehicles,
                                [&](const auto& entry) { return entry.second && DistanceOnGround(point, entry.second) < CHECK_RADIUS; });
}

float SpawnPoints::WayToOpponents(int teamId, const Ref<SceneObject>& point) {
    float nearest = GUNSHOT;
    for (const auto& [id, vehicle] : BattleController::allVehicles)
        if (vehicle && vehicle->IsAvailable() && !(GameData::IsTeamMode() && vehicle->data->teamId == teamId))
            nearest = std::min(nearest, DistanceOnGround(point, vehicle));
    return nearest;
}

bool SpawnPoints::CheckPointAccessibility(int teamId, size_t point) {
    double& lastUse = pointsLastUsingTime[teamId][point];
    if (lastUse != 0 && Now::time - lastUse < SPAWN_POINT_CD) return false;  // the vehicle that got it may not have appeared yet
    if (!FastCheckPointAccessibility(Points[teamId][point])) return false;
    lastUse = Now::time;
    return true;
}

Ref<SceneObject> SpawnPoints::GetRandomPoint(int teamId) {
    if (teamId < 0 || teamId >= int(Points.size()) || Points[teamId].empty()) {
        DT::LogError("There are no spawn points for team {0}!", teamId);
        return {};
    }
    if (ProfileInfo::IsBattleTutorial() && !std::exchange(didSpawnForTutorial, true)) return Points[0].front();

    // Chooses a point beyond the range of the opponents' guns or, if there is none, the farthest from them: players mustn't be shot before
    // they see by whom. The order is random because on a long track most of one end is within that range at once, and the next point in the
    // list would be chosen far too often.
    const auto& points = Points[teamId];
    std::vector<size_t> order(points.size());
    std::iota(order.begin(), order.end(), 0);
    MiscTools::Shuffle(order);
    std::ranges::stable_sort(order, std::greater(), [&](size_t point) { return WayToOpponents(teamId, points[point]); });
    for (const size_t point : order)
        if (CheckPointAccessibility(teamId, point)) return points[point];
    DT::LogError("There are no available spawn points!");
    return points[order.front()];
}

Pose SpawnPoints::GetRandomPoint(const Ref<VehicleController>& vehicle, int teamId) {
    const auto point = GetRandomPoint(teamId);
    return point ? Pose{GetCorrectPosition(vehicle, point), point->Rotation()} : vehicle->object.World();
}

// Returns the first free point of any team, beginning with the current one. A vehicle then occupies it, so the next call finds another. If
// all are taken, the current one has to do.
Pose SpawnPoints::GetRandomPointForced(const Ref<VehicleController>& vehicle) {
    std::vector<Ref<SceneObject>> all;
    for (const auto& points : Points) all.insert(all.end(), points.begin(), points.end());
    if (all.empty()) {
        DT::LogError("There are no spawn points at all!");
        return vehicle->object.World();
    }
    for (size_t i = 0; i < all.size(); ++i) {
        const size_t point = (currentDebugPointIndex + i) % all.size();
        if (FastCheckPointAccessibility(all[point])) {
            currentDebugPointIndex = point;
            break;
        }
        DT::Log("Spawn point '{0}' hasn't pass availability check. Skipping it...", all[point]->name);
    }
    const auto point = all[currentDebugPointIndex];
    DT::Log("Choose spawn point '{0}'({1}/{2}).", point->name, currentDebugPointIndex + 1, all.size());
    return {GetCorrectPosition(vehicle, point), point->Rotation()};
}

Vec3 SpawnPoints::GetCorrectPosition(const Ref<VehicleController>& vehicle, Ref<SceneObject> target) {
    constexpr float rayHeight = 1, rayLength = 100, clearance = 0.05f;
    const Vec3 position = (target ? target : Ref<SceneObject>(&vehicle->object))->Position();
    if (vehicle.As<FlightController>()) return position;
    const auto ground = Physics::Ray(position + Vec3{0, rayHeight, 0}, {0, -1, 0}, rayLength, BattleController::TerrainLayerMask());
    if (!ground) return position;

    return {position.x, ground.point.y + vehicle->originHeight + clearance, position.z};
}

bool SpawnPoints::IsAt(Vec3 place) const {
    constexpr float beside = 3, above = 10, below = 110;  // metres: it stands on the ground below the point, or above another vehicle
    return std::ranges::any_of(Points, [&](const auto& points) {
        return std::ranges::any_of(points, [&](const Ref<SceneObject>& point) {
            const Vec3 off = place - point->Position();
            return std::hypot(off.x, off.z) < beside && off.y < above && off.y > -below;
        });
    });
}

bool SpawnPoints::CorrectPointForSafeSpawn(const Ref<SceneObject>& point) {
    constexpr float rayLength = 5;
    const int otherVehicles = BattleController::CommonVehicleMask() & ~Layers::Bit(BattleController::PlayerLayer());
    const Vec3 lifted = point->Position() + Vec3{0, SPAWN_POINT_SHIFT, 0};
    if (!Physics::Ray(lifted, {0, -1, 0}, rayLength, otherVehicles)) return false;
    // The warning says that the spawn point is occupied, so the vehicle is lifted.
    DT::LogWarning("Точка спауна уже занята, приподнимаем танк");
    point->Position(lifted);
    return true;
}
