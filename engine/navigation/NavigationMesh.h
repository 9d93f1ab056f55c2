#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/math/Pose.h"
#include "engine/navigation/NavigationPath.h"
#include "engine/navigation/NavigationSource.h"

class dtNavMesh;
class dtNavMeshQuery;
struct NavigationTile;

// The ground that a vehicle can reach. Everything is answered at once; a mesh may be built on another thread.
class NavigationMesh {
public:
    explicit NavigationMesh(const NavigationSource& source);
    ~NavigationMesh();

    // The reachable point nearest to this one; false when none is within the distance.
    bool Nearest(Vec3 point, float distance, Vec3& nearest) const;

    // Start and goal are moved to the nearest reachable ground.
    void FindPath(Vec3 from, Vec3 to, NavigationPath& path) const;

    // A box, given in the frame of its pose, that blocks the ground under it. It doesn't block a path that begins or ends in it.
    int AddObstacle(const Box& box, const Pose& pose);
    void MoveObstacle(int id, const Pose& pose);
    void RemoveObstacle(int id);

    // Once a frame: lays obstacles on the mesh. What was added or removed since the last time is done at once; those
    // that have only moved take their turns, one a frame.
    void Update();

private:
    struct Obstacle {
        int id = 0;
        Box box;
        Pose pose;
        Pose laid;    // where the mesh has it
        Vec3 seen;    // where it stood at the last look
        Box covered;  // the ground that it changes there; empty before its first time
    };

    bool Blocks(const Obstacle& obstacle, const Pose& pose, Vec3 ground, float margin) const;
    uint16_t PassableFor(Vec3 from, Vec3 to) const;
    void Lay(Obstacle& obstacle);
    void Rebuild(const NavigationTile& tile);
    Vec3 OnGround(Vec3 point) const;

    NavigationVehicle vehicle;
    std::vector<NavigationTile> tiles;
    std::unique_ptr<dtNavMesh, void (*)(dtNavMesh*)> mesh;
    std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> query;
    std::vector<Obstacle> obstacles;
    std::vector<Box> changed;  // ground that the next update builds anew
    int lastId = 0;
    size_t turn = 0;  // the obstacle that Update looks at first
};
