#include "engine/navigation/NavigationTile.h"

#include <Recast.h>

#include <algorithm>
#include <cmath>
#include <memory>

namespace {
// The area from which a solid keeps a vehicle's centre away.
struct Footprint {
    std::vector<Vec3> corners;  // the solid's outline from above, widened by the vehicle's radius
    Box box;                    // around the corners, between the heights at which the solid blocks the ground
};

// The convex hull of the points, seen from above.
std::vector<Vec3> Outline(std::vector<Vec3> points) {
    std::ranges::sort(points, {}, [](Vec3 p) { return std::pair(p.x, p.z); });
    std::vector<Vec3> outline;
    for (int half = 0; half < 2; ++half) {  // out along one side, back along the other
        const size_t start = outline.size();
        for (Vec3 point : points) {
            const auto turnsBack = [&] {
                const Vec3 a = outline[outline.size() - 2], b = outline.back();
                return (b.x - a.x) * (point.z - a.z) - (b.z - a.z) * (point.x - a.x) <= 0;
            };
            while (outline.size() >= start + 2 && turnsBack()) outline.pop_back();
            outline.push_back(point);
        }
        outline.pop_back();  // it begins the other half
        std::ranges::reverse(points);
    }
    return outline;
}

std::vector<Footprint> Footprints(const NavigationSource& source) {
    const NavigationVehicle& vehicle = source.vehicle;
    std::vector<Footprint> footprints;
    for (const auto& solid : source.solids) {
        Footprint footprint;
        for (Vec3 point : solid) footprint.box.Hold(point);
        footprint.box.min.y -= vehicle.height;                    // a solid that hangs low blocks, too
        footprint.box.max.y -= vehicle.climb;                     // vehicles drive over a low one
        if (footprint.box.min.y > footprint.box.max.y) continue;  // a solid without corners, which has no outline

        const auto outline = Outline(solid);
        std::vector<Vec3> wide(outline.size() * 2 + 2);  // a sharp corner becomes two, and the library needs some spare room
        const int count = rcOffsetPoly(&outline[0].x, int(outline.size()), vehicle.radius, &wide[0].x, int(wide.size()));
        wide.resize(count);
        for (Vec3 point : wide) footprint.box.Hold(Vec3{point.x, footprint.box.min.y, point.z});
        footprint.corners = std::move(wide);
        footprints.push_back(std::move(footprint));
    }
    return footprints;
}

template <class T, void (*Free)(T*)>
struct Freed {
    void operator()(T* thing) const { Free(thing); }
};
using Field = std::unique_ptr<rcHeightfield, Freed<rcHeightfield, rcFreeHeightField>>;
using OpenField = std::unique_ptr<rcCompactHeightfield, Freed<rcCompactHeightfield, rcFreeCompactHeightfield>>;
using Storeys = std::unique_ptr<rcHeightfieldLayerSet, Freed<rcHeightfieldLayerSet, rcFreeHeightfieldLayerSet>>;

// Cuts a map into tiles. How near to its edge a tile is drivable depends on the ground beyond, so each tile is built with a border.
class TileMaker {
public:
    explicit TileMaker(const NavigationSource& source);
    std::vector<NavigationTile> Make();

private:
    void SortTriangles();
    static int TileAt(float metres) { return int(metres / NavigationTile::side); }  // `metres` from the map's edge
    Box WithBorder(int x, int z) const;
    OpenField Ground(const Box& box, const std::vector<int>& triangles);
    void KeepAway(const Box& box, rcCompactHeightfield& ground);
    void AddStoreys(int x, int z, rcCompactHeightfield& ground);

    static constexpr float cell = NavigationTile::cell, rise = NavigationTile::rise;
    const NavigationSource& source;
    const int radius, climb, height;  // of the vehicle, in cells and rises
    const int border;                 // cells; the library needs a few more than the radius
    const std::vector<Footprint> footprints;
    rcContext context{/*state=*/false};  // without the library's log and timers

    Box map;
    int columns = 0, rows = 0;                // of tiles
    std::vector<std::vector<int>> triangles;  // of each tile
    std::vector<NavigationTile> tiles;
};
}

Vec3 NavigationTile::Cell(int column, int row) const {
    return {box.min.x + (column + 0.5f) * cell, box.min.y + heights[row * width + column] * rise, box.min.z + (row + 0.5f) * cell};
}

std::vector<NavigationTile> BuildNavigationTiles(const NavigationSource& source) {
    return TileMaker(source).Make();
}

TileMaker::TileMaker(const NavigationSource& source)
    : source(source),
      radius(int(std::ceil(source.vehicle.radius / cell))),
      climb(NavigationTile::Climb(source.vehicle)),
      height(int(std::ceil(source.vehicle.height / rise))),
      border(radius + 3),
      footprints(Footprints(source)) {
    for (Vec3 point : source.points) map.Hold(point);
}

std::vector<NavigationTile> TileMaker::Make() {
    if (map.Empty()) return {};
    columns = TileAt(map.Size().x) + 1;
    rows = TileAt(map.Size().z) + 1;
    SortTriangles();
    for (int z = 0; z < rows; ++z)
        for (int x = 0; x < columns; ++x) {
            const auto& own = triangles[z * columns + x];
            if (own.empty()) continue;
            const Box box = WithBorder(x, z);
            const OpenField ground = Ground(box, own);
            KeepAway(box, *ground);
            AddStoreys(x, z, *ground);
        }
    return std::move(tiles);
}

// Gives each triangle to all tiles that it touches, borders included.
void TileMaker::SortTriangles() {
    const float reach = border * cell;
    triangles.resize(columns * rows);
    for (size_t i = 0; i + 2 < source.triangles.size(); i += 3) {
        const int* const corners = &source.triangles[i];
        Box box;  // within the map
        for (int corner = 0; corner < 3; ++corner) box.Hold(source.points[corners[corner]] - map.min);
        const int firstColumn = std::max(0, TileAt(box.min.x - reach)), lastColumn = std::min(columns - 1, TileAt(box.max.x + reach));
        const int firstRow = std::max(0, TileAt(box.min.z - reach)), lastRow = std::min(rows - 1, TileAt(box.max.z + reach));
        for (int z = firstRow; z <= lastRow; ++z)
            for (int x = firstColumn; x <= lastColumn; ++x) {
                auto& tile = triangles[z * columns + x];
                tile.insert(tile.end(), corners, corners + 3);
            }
    }
}

Box TileMaker::WithBorder(int x, int z) const {
    const Vec3 around{border * cell, 0, border * cell}, corner = map.min + Vec3{x * NavigationTile::side, 0, z * NavigationTile::side};
    return {corner - around, Vec3{corner.x + NavigationTile::side, map.max.y, corner.z + NavigationTile::side} + around};
}

// A tile's drivable cells: not too steep, not on a ledge, and with enough room above.
OpenField TileMaker::Ground(const Box& box, const std::vector<int>& triangles) {
    const int count = int(triangles.size() / 3), points = int(source.points.size());
    const int width = NavigationTile::cells + 2 * border;
    const float* const corners = &source.points[0].x;
    std::vector<unsigned char> drivable(count);
    const Field field(rcAllocHeightfield());
    rcCreateHeightfield(&context, *field, width, width, &box.min.x, &box.max.x, cell, rise);
    rcMarkWalkableTriangles(&context, source.vehicle.slope, corners, points, triangles.data(), count, drivable.data());
    rcRasterizeTriangles(&context, corners, points, triangles.data(), drivable.data(), count, *field, climb);
    rcFilterLedgeSpans(&context, height, climb, *field);
    rcFilterWalkableLowHeightSpans(&context, height, *field);

    OpenField ground(rcAllocCompactHeightfield());
    rcBuildCompactHeightfield(&context, height, climb, *field, *ground);
    return ground;
}

// Removes the ground that is too near to an edge or to a solid.
void TileMaker::KeepAway(const Box& box, rcCompactHeightfield& ground) {
    rcErodeWalkableArea(&context, radius, ground);
    for (const auto& [corners, body] : footprints)
        if (body.Overlaps(box))
            rcMarkConvexPolyArea(&context, &corners[0].x, int(corners.size()), body.min.y, body.max.y, NavigationTile::nowhere, ground);
}

void TileMaker::AddStoreys(int x, int z, rcCompactHeightfield& ground) {
    const Storeys storeys(rcAllocHeightfieldLayerSet());
    rcBuildHeightfieldLayers(&context, ground, border, height, *storeys);
    for (int i = 0; i < storeys->nlayers; ++i) {
        const auto& from = storeys->layers[i];
        const size_t cells = from.width * from.height;
        NavigationTile tile{.x = x, .z = z, .storey = i, .width = from.width, .depth = from.height};
        tile.box = {{from.bmin[0], from.bmin[1], from.bmin[2]}, {from.bmax[0], from.bmax[1], from.bmax[2]}};
        tile.heights.assign(from.heights, from.heights + cells);
        tile.areas.assign(from.areas, from.areas + cells);
        tile.connections.assign(from.cons, from.cons + cells);
        tiles.push_back(std::move(tile));
    }
}
