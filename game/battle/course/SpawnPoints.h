#pragma once

#include <optional>
#include <vector>

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"

class VehicleController;

// Where vehicles appear on a map: the children of this object's child "0" are the points of team 0, those of "1" of team 1.
// A map may have two such objects, named "SpawnPoints_T" for team battles and "SpawnPoints_D" for deathmatch; the unused one hides itself.
// Without "SpawnPoints_T", both teams share the points of the deathmatch.
class SpawnPoints : public Component {
public:
    static constexpr float CHECK_RADIUS = 10;   // metres; no other vehicle may be nearer
    static constexpr float GUNSHOT = 70;        // metres; no opponent either, if another point is free: a car's gun fires by itself at 60
    static constexpr float SPAWN_POINT_CD = 2;  // seconds before a point is used again
    static constexpr float SPAWN_POINT_SHIFT = 4;  // a vehicle is lifted this far if another one stands there

    static inline Ref<SpawnPoints> instance;

    std::vector<std::vector<Ref<SceneObject>>> Points;  // by team

    // A free one if possible, which then counts as used for SPAWN_POINT_CD. Returns none if the team has no points.
    Ref<SceneObject> GetRandomPoint(int teamId);
    Pose GetRandomPoint(const Ref<VehicleController>& vehicle, int teamId);  // on the ground
    Pose GetRandomPointForced(const Ref<VehicleController>& vehicle);        // for one that fell off the map: the next free one of any team

    // The vehicle's position on the ground below the target, or below itself without one. Aircraft keep their height.
    Vec3 GetCorrectPosition(const Ref<VehicleController>& vehicle, Ref<SceneObject> target = {});
    // If a new vehicle, `point`, stands on another one, lifts it and returns true.
    static bool CorrectPointForSafeSpawn(const Ref<SceneObject>& point);
    bool IsAt(Vec3 place) const;  // whether a vehicle can appear there

    void WhenWoken() override;

private:
    void CollectPoints();
    bool CheckPointAccessibility(int teamId, size_t point);                  // if the point is free, it counts as used from now on
    static bool FastCheckPointAccessibility(const Ref<SceneObject>& point);  // no vehicle near it
    static float WayToOpponents(int teamId, const Ref<SceneObject>& point);  // to the nearest, but at most GUNSHOT

    std::vector<std::vector<double>> pointsLastUsingTime;  // 0: never
    bool didSpawnForTutorial = false;
    size_t currentDebugPointIndex = 0;  // for GetRandomPointForced: an index into the points of all teams
};
