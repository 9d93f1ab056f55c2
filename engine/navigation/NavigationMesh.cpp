#include "engine/navigation/NavigationMesh.h"

#include <DetourCommon.h>
#include <DetourNavMesh.h>
#include <DetourNavMeshBuilder.h>
#include <DetourNavMeshQuery.h>
#include <DetourTileCacheBuilder.h>

#include <algorithm>
#include <array>
#include <cassert>
#include <cmath>
#include <utility>

#include "engine/navigation/NavigationTile.h"

namespace {
constexpr uint16_t groundFlag = 1;
constexpr int slots = 15;  // obstacles that a path can tell apart: polygons have 16 flags, one of them for the ground

uint8_t AreaOf(int obstacle) {
    return uint8_t(1 + obstacle % slots);
}
uint16_t FlagOf(uint8_t area) {
    return area == NavigationTile::ground ? groundFlag : uint16_t(1 << area);
}

dtQueryFilter Passing(uint16_t flags) {
    dtQueryFilter filter;
    filter.setIncludeFlags(flags);
    return filter;
}
}

NavigationMesh::NavigationMesh(const NavigationSource& source)
    : vehicle(source.vehicle),
      tiles(BuildNavigationTiles(source)),
      mesh(dtAllocNavMesh(), dtFreeNavMesh),
      query(dtAllocNavMeshQuery(), dtFreeNavMeshQuery) {
    Box all;
    for (Vec3 point : source.points) all.Hold(point);
    dtNavMeshParams params{.tileWidth = NavigationTile::side, .tileHeight = NavigationTile::side};
    dtVcopy(params.orig, &all.min.x);
    params.maxTiles = int(dtNextPow2(std::max<size_t>(tiles.size(), 1)));
    params.maxPolys = 1 << std::min(14u, 22 - dtIlog2(params.maxTiles));  // the library has 22 bits for both; no tile needs more than 14
    mesh->init(&params);
    for (const auto& tile : tiles) Rebuild(tile);
    constexpr int mostVisited = 16384;  // polygons in one search
    query->init(mesh.get(), mostVisited);
}

NavigationMesh::~NavigationMesh() = default;

// Marks the obstacles on a tile's cells and rebuilds its polygons.
void NavigationMesh::Rebuild(const NavigationTile& tile) {
    // 1. Mark the cells that obstacles block.
    auto heights = tile.heights, areas = tile.areas, connections = tile.connections;
    std::vector<unsigned char> regions(heights.size());
    for (const auto& obstacle : obstacles) {
        if (!obstacle.covered.Overlaps(tile.box)) continue;
        for (int row = 0; row < tile.depth; ++row)
            for (int column = 0; column < tile.width; ++column) {
                auto& area = areas[row * tile.width + column];
                if (area != NavigationTile::nowhere && Blocks(obstacle, obstacle.laid, tile.Cell(column, row), vehicle.radius))
                    area = AreaOf(obstacle.id);
            }
    }

    // 2. Group the cells into regions, and fill the regions' outlines with polygons.
    dtTileCacheLayerHeader header{.width = static_cast<unsigned char>(tile.width), .height = static_cast<unsigned char>(tile.depth)};
    dtTileCacheLayer layer{&header, 0, heights.data(), areas.data(), connections.data(), regions.data()};
    const int climb = NavigationTile::Climb(vehicle);
    constexpr float outlineError = 0.8f;  // cells by which a simplified outline may deviate
    dtTileCacheAlloc memory;
    auto* outlines = dtAllocTileCacheContourSet(&memory);
    auto* polygons = dtAllocTileCachePolyMesh(&memory);
    const bool made = dtStatusSucceed(dtBuildTileCacheRegions(&memory, layer, climb)) &&
                      dtStatusSucceed(dtBuildTileCacheContours(&memory, layer, climb, outlineError, *outlines)) &&
                      dtStatusSucceed(dtBuildTileCachePolyMesh(&memory, *outlines, *polygons));

    // 3. Replace the old polygons.
    mesh->removeTile(mesh->getTileRefAt(tile.x, tile.z, tile.storey), nullptr, nullptr);
    if (made && polygons->npolys > 0) {
        for (int i = 0; i < polygons->npolys; ++i) polygons->flags[i] = FlagOf(polygons->areas[i]);
        const Vec3 least = tile.box.min, most = tile.box.max;
        dtNavMeshCreateParams params{
            .verts = polygons->verts,
            .vertCount = polygons->nverts,
            .polys = polygons->polys,
            .polyFlags = polygons->flags,
            .polyAreas = polygons->areas,
            .polyCount = polygons->npolys,
            .nvp = DT_VERTS_PER_POLYGON,
            .tileX = tile.x,
            .tileY = tile.z,
            .tileLayer = tile.storey,
            .bmin = {least.x, least.y, least.z},
            .bmax = {most.x, most.y, most.z},
            .walkableHeight = vehicle.height,
            .walkableRadius = vehicle.radius,
            .walkableClimb = vehicle.climb,
            .cs = NavigationTile::cell,
            .ch = NavigationTile::rise,
        };
        unsigned char* data = nullptr;
        int size = 0;
        if (dtCreateNavMeshData(&params, &data, &size) && dtStatusFailed(mesh->addTile(data, size, DT_TILE_FREE_DATA, 0, nullptr)))
            dtFree(data);
    }
    dtFreeTileCachePolyMesh(&memory, polygons);
    dtFreeTileCacheContourSet(&memory, outlines);
}

bool NavigationMesh::Nearest(Vec3 point, float distance, Vec3& nearest) const {
    const dtQueryFilter filter = Passing(groundFlag);
    const Vec3 reach{distance, distance, distance};
    dtPolyRef polygon = 0;
    Vec3 found;
    query->findNearestPoly(&point.x, &reach.x, &filter, &polygon, &found.x);
    if (!polygon) return false;
    found = OnGround(found);
    if (Distance(found, point) > distance) return false;
    nearest = found;
    return true;
}

void NavigationMesh::FindPath(Vec3 from, Vec3 to, NavigationPath& path) const {
    constexpr Vec3 reach{10, 10, 10};  // metres; no vehicle is further away from the ground
    constexpr int longest = 1024;      // both polygons and corners
    const dtQueryFilter filter = Passing(PassableFor(from, to));
    path.Clear();

    // 1. Move start and goal onto the mesh.
    dtPolyRef first = 0, last = 0;
    Vec3 start, goal;
    query->findNearestPoly(&from.x, &reach.x, &filter, &first, &start.x);
    query->findNearestPoly(&to.x, &reach.x, &filter, &last, &goal.x);
    if (!first || !last) return;

    // 2. Find the polygons on the way. They end early if the goal can't be reached.
    std::array<dtPolyRef, longest> way;
    int count = 0;
    query->findPath(first, last, &start.x, &goal.x, &filter, way.data(), &count, longest);
    if (count == 0) return;
    path.status = way[count - 1] == last ? NavigationPath::Status::Complete : NavigationPath::Status::Partial;
    if (path.status == NavigationPath::Status::Partial) {
        const Vec3 wanted = goal;
        query->closestPointOnPoly(way[count - 1], &wanted.x, &goal.x, nullptr);
    }

    // 3. Find the corners of the shortest path through them.
    path.corners.resize(longest);
    int corners = 0;
    query->findStraightPath(&start.x, &goal.x, way.data(), count, &path.corners[0].x, nullptr, nullptr, &corners, longest);
    path.corners.resize(corners);
    for (Vec3& corner : path.corners) corner = OnGround(corner);
}

// What a path may cross, as flags: the ground, and the obstacles in which it begins or ends.
uint16_t NavigationMesh::PassableFor(Vec3 from, Vec3 to) const {
    uint16_t flags = groundFlag;
    for (const auto& obstacle : obstacles)
        for (const Pose& pose : {obstacle.pose, obstacle.laid})
            if (Blocks(obstacle, pose, from, 0) || Blocks(obstacle, pose, to, 0)) flags |= FlagOf(AreaOf(obstacle.id));
    return flags;
}

// Polygons are large and flat. The cells know how high the ground is between a polygon's corners.
Vec3 NavigationMesh::OnGround(Vec3 point) const {
    float best = INFINITY, height = point.y;
    for (const auto& tile : tiles) {
        if (point.x < tile.box.min.x || point.x > tile.box.max.x || point.z < tile.box.min.z || point.z > tile.box.max.z) continue;
        const int column = int((point.x - tile.box.min.x) / NavigationTile::cell);
        const int row = int((point.z - tile.box.min.z) / NavigationTile::cell);
        for (int z = std::max(row - 1, 0); z <= std::min(row + 1, tile.depth - 1); ++z)
            for (int x = std::max(column - 1, 0); x <= std::min(column + 1, tile.width - 1); ++x) {
                if (tile.areas[z * tile.width + x] == NavigationTile::nowhere) continue;
                const Vec3 cell = tile.Cell(x, z);
                const float away = Distance(cell, point);
                if (away < best) {
                    best = away;
                    height = cell.y;
                }
            }
    }
    return {point.x, height, point.z};
}

// A vehicle passes under a box that hangs higher than its roof.
bool NavigationMesh::Blocks(const Obstacle& obstacle, const Pose& pose, Vec3 ground, float margin) const {
    const Vec3 inside = pose.PointInside(ground);
    const Box& box = obstacle.box;
    return inside.x >= box.min.x - margin && inside.x <= box.max.x + margin && inside.z >= box.min.z - margin &&
           inside.z <= box.max.z + margin && inside.y >= box.min.y - vehicle.height && inside.y <= box.max.y;
}

int NavigationMesh::AddObstacle(const Box& box, const Pose& pose) {
    // Take the next number that a path can tell from all others, if there is one.
    const auto isTaken = [this] {
        return std::ranges::any_of(obstacles, [this](const Obstacle& other) { return AreaOf(other.id) == AreaOf(lastId); });
    };
    ++lastId;
    for (int more = 1; more < slots && isTaken(); ++more) ++lastId;
    obstacles.push_back({.id = lastId, .box = box, .pose = pose});
    return lastId;
}

void NavigationMesh::MoveObstacle(int id, const Pose& pose) {
    const auto obstacle = std::ranges::find(obstacles, id, &Obstacle::id);
    assert(obstacle != obstacles.end());
    obstacle->pose = pose;
}

void NavigationMesh::RemoveObstacle(int id) {
    const auto obstacle = std::ranges::find(obstacles, id, &Obstacle::id);
    assert(obstacle != obstacles.end());
    changed.push_back(obstacle->covered);
    obstacles.erase(obstacle);
}

void NavigationMesh::Lay(Obstacle& obstacle) {
    changed.push_back(obstacle.covered);
    obstacle.laid = obstacle.pose;
    obstacle.covered = obstacle.box.Moved(obstacle.pose);
    const Vec3 margin{vehicle.radius, vehicle.height, vehicle.radius};
    obstacle.covered.min = obstacle.covered.min - margin;
    obstacle.covered.max = obstacle.covered.max + margin;
    changed.push_back(obstacle.covered);
}

void NavigationMesh::Update() {
    // 1. Lay all new obstacles, and one that has moved far enough to matter.
    for (auto& obstacle : obstacles)
        if (obstacle.covered.Empty()) Lay(obstacle);
    for (size_t i = 0; i < obstacles.size(); ++i) {
        auto& obstacle = obstacles[(turn + i) % obstacles.size()];
        // A moving obstacle will soon be elsewhere, so its place on the mesh needn't be as exact as a standing one's.
        const bool stands = obstacle.pose.position == std::exchange(obstacle.lastPosition, obstacle.pose.position);
        const float metres = stands ? 0.5f : 2, degrees = stands ? 10 : 40;
        if (Distance(obstacle.laid.position, obstacle.pose.position) < metres &&
            Angle(obstacle.laid.rotation, obstacle.pose.rotation) < degrees)
            continue;
        Lay(obstacle);
        turn += i + 1;
        break;
    }

    // 2. Rebuild the tiles whose ground has changed.
    if (changed.empty()) return;
    for (const auto& tile : tiles)
        if (std::ranges::any_of(changed, [&](const Box& box) { return box.Overlaps(tile.box); })) Rebuild(tile);
    changed.clear();
}
