#pragma once

#include <optional>
#include <vector>

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"

class VehicleController;

// Where vehicles appear on a map: the children of this object's child "0" are the points of team 0, those of "1" of team 1.
// A map may have two such objects, named "SpawnPoints_T" for team battles and "..._D" for deathmatch; the other one hides itself. Without
// the first, both teams share the points of the deathmatch.
class SpawnPoints : public Component {
public:
    static constexpr float CHECK_RADIUS = 10;      // no vehicle may be so near
    static constexpr float GUNSHOT = 70;           // nor an opponent, if another point is free: a car's gun fires by itself up to 60
    static constexpr float SPAWN_POINT_CD = 2;     // seconds before a point is given again
    static constexpr float SPAWN_POINT_SHIFT = 4;  // a vehicle is lifted so high when another stands there

    static inline Ref<SpawnPoints> instance;

    std::vector<std::vector<Ref<SceneObject>>> Points;  // by team

    Ref<SceneObject> GetRandomPoint(int teamId);                             // a free one; none when the team has no points at all
    Pose GetRandomPoint(const Ref<VehicleController>& vehicle, int teamId);  // on the ground
    Pose GetRandomPointForced(const Ref<VehicleController>& vehicle);        // the next free one of all teams

    // Where the vehicle stands on the ground below the target, or below itself. One that flies stays up there.
    Vec3 GetCorrectPosition(const Ref<VehicleController>& vehicle, Ref<SceneObject> target = {});
    static bool CorrectPointForSafeSpawn(const Ref<SceneObject>& point);  // `point` is a new vehicle: lifts it off another
    bool IsAt(Vec3 place) const;                                          // whether a vehicle can appear there

    void WhenWoken() override;

private:
    void CollectPoints();
    bool CheckPointAccessibility(int teamId, size_t point);
    static bool FastCheckPointAccessibility(const Ref<SceneObject>& point);  // no vehicle near it
    static float WayToOpponents(int teamId, const Ref<SceneObject>& point);  // to the nearest; GUNSHOT if it is farther

    std::vector<std::vector<double>> pointsLastUsingTime;  // 0: never
    bool didSpawnForTutorial = false;
    size_t currentDebugPointIndex = 0;  // in GetRandomPointForced: among the points of all teams
};
