#include "engine/navigation/NavigationTile.h"

#include <Recast.h>

#include <algorithm>
#include <cmath>
#include <memory>

namespace {
// A body's footprint on the map, as wide as the middle of a vehicle must stay away, and the heights of the ground it blocks.
struct Footprint {
    std::vector<Vec3> corners;
    Box box;
};

// The convex outline of points seen from above.
std::vector<Vec3> Outline(std::vector<Vec3> points) {
    std::ranges::sort(points, {}, [](Vec3 p) { return std::pair(p.x, p.z); });
    std::vector<Vec3> outline;
    for (int half = 0; half < 2; ++half) {  // there along the one side, back along the other
        const size_t start = outline.size();
        for (Vec3 point : points) {
            const auto turnsBack = [&] {
                const Vec3 a = outline[outline.size() - 2], b = outline.back();
                return (b.x - a.x) * (point.z - a.z) - (b.z - a.z) * (point.x - a.x) <= 0;
            };
            while (outline.size() >= start + 2 && turnsBack()) outline.pop_back();
            outline.push_back(point);
        }
        outline.pop_back();  // begins the other half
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
        footprint.box.min.y -= vehicle.height;  // what hangs low blocks too
        footprint.box.max.y -= vehicle.climb;   // what is low is driven over
        if (footprint.box.min.y > footprint.box.max.y) continue;

        const auto outline = Outline(solid);
        std::vector<Vec3> wide(outline.size() * 2 + 2);  // a sharp corner becomes two, and the library wants some room left
        const int count =
            rcOffsetPoly(&outline[0].x, static_cast<int>(outline.size()), vehicle.radius, &wide[0].x, static_cast<int>(wide.size()));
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
}

Vec3 NavigationTile::Cell(int column, int row) const {
    return {box.min.x + (column + 0.5f) * cell, box.min.y + heights[row * width + column] * rise, box.min.z + (row + 0.5f) * cell};
}

std::vector<NavigationTile> BuildNavigationTiles(const NavigationSource& source) {
    const NavigationVehicle& vehicle = source.vehicle;
    constexpr float cell = NavigationTile::cell, rise = NavigationTile::rise;
    const int radius = static_cast<int>(std::ceil(vehicle.radius / cell)), climb = static_cast<int>(vehicle.climb / rise + 0.01f),
              height = static_cast<int>(std::ceil(vehicle.height / rise));
    const int border = radius + 3;  // cells around a tile that have a say in it
    const int width = NavigationTile::cells + 2 * border;
    rcContext context(false);

    Box all;
    for (Vec3 point : source.points) all.Hold(point);
    if (all.Empty()) return {};
    const int columns = static_cast<int>(all.Size().x / NavigationTile::side) + 1;
    const int rows = static_cast<int>(all.Size().z / NavigationTile::side) + 1;
    const auto tileBox = [&](int x, int z) {
        Box box{{all.min.x + x * NavigationTile::side, all.min.y, all.min.z + z * NavigationTile::side}};
        box.max = {box.min.x + NavigationTile::side, all.max.y, box.min.z + NavigationTile::side};
        box.min = box.min - Vec3{border * cell, 0, border * cell};
        box.max = box.max + Vec3{border * cell, 0, border * cell};
        return box;
    };

    // 1. The triangles of each tile.
    std::vector<std::vector<int>> triangles(columns * rows);
    for (size_t i = 0; i + 2 < source.triangles.size(); i += 3) {
        Box box;
        for (int corner = 0; corner < 3; ++corner) box.Hold(source.points[source.triangles[i + corner]]);
        const auto first = [&](float v, float from) {
            return std::max(0, static_cast<int>((v - from - border * cell) / NavigationTile::side));
        };
        const auto last = [&](float v, float from, int count) {
            return std::min(count - 1, static_cast<int>((v - from + border * cell) / NavigationTile::side));
        };
        for (int z = first(box.min.z, all.min.z); z <= last(box.max.z, all.min.z, rows); ++z)
            for (int x = first(box.min.x, all.min.x); x <= last(box.max.x, all.min.x, columns); ++x)
                triangles[z * columns + x].insert(triangles[z * columns + x].end(), &source.triangles[i], &source.triangles[i] + 3);
    }

    const auto footprints = Footprints(source);
    std::vector<NavigationTile> tiles;
    for (int z = 0; z < rows; ++z) {
        for (int x = 0; x < columns; ++x) {
            const auto& own = triangles[z * columns + x];
            const int count = static_cast<int>(own.size() / 3), points = static_cast<int>(source.points.size());
            const Box box = tileBox(x, z);
            if (count == 0) continue;

            // 2. The ground in cells, without what is too steep, drops off or has something right above it.
            Field field(rcAllocHeightfield());
            std::vector<unsigned char> drivable(count);
            rcCreateHeightfield(&context, *field, width, width, &box.min.x, &box.max.x, cell, rise);
            rcMarkWalkableTriangles(&context, vehicle.slope, &source.points[0].x, points, own.data(), count, drivable.data());
            rcRasterizeTriangles(&context, &source.points[0].x, points, own.data(), drivable.data(), count, *field, climb);
            rcFilterLedgeSpans(&context, height, climb, *field);
            rcFilterWalkableLowHeightSpans(&context, height, *field);

            // 3. Keep away from its edges, and from what stands on it.
            OpenField open(rcAllocCompactHeightfield());
            rcBuildCompactHeightfield(&context, height, climb, *field, *open);
            rcErodeWalkableArea(&context, radius, *open);
            for (const auto& footprint : footprints)
                if (footprint.box.Overlaps(box))
                    rcMarkConvexPolyArea(&context, &footprint.corners[0].x, static_cast<int>(footprint.corners.size()), footprint.box.min.y,
                                         footprint.box.max.y, NavigationTile::nowhere, *open);

            // 4. One tile a storey.
            Storeys storeys(rcAllocHeightfieldLayerSet());
            rcBuildHeightfieldLayers(&context, *open, border, height, *storeys);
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
    }
    return tiles;
}
