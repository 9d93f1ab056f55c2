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

// The ground that a vehicle can reach. Queries are answered at once. The constructor may run on another thread.
class NavigationMesh {
public:
    explicit NavigationMesh(const NavigationSource& source);
    ~NavigationMesh();

    // Finds the reachable point nearest to `point`; false if none is within `distance`.
    bool Nearest(Vec3 point, float distance, Vec3& nearest) const;

    // Start and goal are moved to the nearest reachable ground.
    void FindPath(Vec3 from, Vec3 to, NavigationPath& path) const;

    // An obstacle is a box, relative to its pose, that blocks the ground under it. Paths may still begin or end inside it.
    int AddObstacle(const Box& box, const Pose& pose);
    void MoveObstacle(int id, const Pose& pose);
    void RemoveObstacle(int id);

    // Call this once a frame. New and removed obstacles change the mesh at once; those that have moved take turns, one per frame.
    void Update();

private:
    struct Obstacle {
        int id = 0;
        Box box;
        Pose pose;
        Pose laid;          // its pose on the mesh
        Vec3 lastPosition;  // when Update last checked
        Box covered;        // the ground that it changes there; empty until it is first laid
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
    std::vector<Box> changed;  // ground that the next update rebuilds
    int lastId = 0;
    size_t turn = 0;  // the obstacle that Update looks at first
};
