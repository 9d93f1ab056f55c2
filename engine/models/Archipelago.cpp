#include "engine/models/Archipelago.h"

#include <algorithm>

#include "engine/math/Maths.h"
#include "engine/models/Ground.h"

using Shapes::Polygon;

static constexpr int cellsInSquare = 10;  // along one side; the sea is built square by square

static constexpr float seaDepth = 30, surfDepth = 1.3f, beachHeight = 3.5f;  // metres

// Distances from an island's centre; its coast is at 1.
static constexpr float beachStart = 0.88f;  // sand from here to the coast
static constexpr float shelfEnd = 1.55f;    // from here on, the sea has its full depth
static constexpr float raggedness = 0.3f;   // share by which bays and capes change such a distance

// Rises smoothly from 0 at `from` to 1 at `to`.
static float Ramp(float from, float to, float v) {
    return SmoothStep(0, 1, InverseLerp(from, to, v));
}

static float DistanceFromMiddle(const Archipelago::Island& island, Vec2 point) {
    const Vec3 away = island.turnedBack * Vec3{point.x - island.at.x, 0, point.y - island.at.y};
    return Vec2{away.x / island.size.x, away.z / island.size.y}.Length() * 2;
}

// Cuts off the part of a convex polygon that is below a height and returns it. Either part may be empty.
static Polygon CutBelow(Polygon& polygon, float height) {
    Polygon below, above;
    for (size_t i = 0; i < polygon.size(); i++) {
        const Vec3 corner = polygon[i], next = polygon[(i + 1) % polygon.size()];
        const bool under = corner.y < height;
        (under ? below : above).push_back(corner);
        if (under == (next.y < height)) continue;

        // Always interpolate from the lower end, so that the neighbour gets exactly the same point on this edge.
        const Vec3 low = under ? corner : next, high = under ? next : corner;
        for (Polygon* side : {&below, &above}) side->push_back(Lerp(low, high, InverseLerp(low.y, high.y, height)));
    }
    polygon = std::move(above);
    return below;
}

float Archipelago::HeightOf(const Island& island, Vec2 point) const {
    // 1. Bays and capes.
    float far = DistanceFromMiddle(island, point);
    if (far * (1 - raggedness) > shelfEnd) return -seaDepth;
    const float width = std::min(island.size.x, island.size.y);
    const float ragged = 0.7f * Ground::Wave(point, 0.45f * width, seed) + 0.3f * Ground::Wave(point, 0.17f * width, seed + 1);
    far *= 1 + raggedness * Clamp(4 * ragged - 2, -1, 1);

    // 2. The bed rises to the beach.
    if (far > 1) return -seaDepth * std::pow(InverseLerp(1, shelfEnd, far), 1.3f);
    if (far > beachStart) return beachHeight * InverseLerp(1, beachStart, far);

    // 3. Behind the beach, there is a peak with ridges.
    const float ridge = 1 - std::abs(4 * Ground::Wave(point, 150, seed + 2) - 2);
    const float peak = std::pow(InverseLerp(beachStart, 0, far), 1.35f) * (0.85f + 0.15f * ridge + 0.12f * Ground::Wave(point, 37, seed));
    const float height = std::min(beachHeight + island.height * peak, island.top);
    return island.hollow > 0 ? Lerp(island.floor, height, Ramp(0.6f * island.hollow, island.hollow, far)) : height;
}

float Archipelago::HeightAt(Vec2 point) const {
    float height = -seaDepth;
    for (const Island& island : islands) height = std::max(height, HeightOf(island, point));
    return height;
}

bool Archipelago::IsCoastal(int column, int row) const {
    const float side = cell * cellsInSquare;
    const Vec2 middle = Vec2{float(column) + 0.5f, float(row) + 0.5f} * side;
    return std::ranges::any_of(islands, [&](const Island& island) {
        const float margin = side / std::min(island.size.x, island.size.y);
        // A cape's shelf may reach even further, but the large cells are good enough for that.
        return DistanceFromMiddle(island, middle) < shelfEnd + raggedness + margin;
    });
}

// Corners are a little off the grid, because otherwise the land would look woven.
Vec3 Archipelago::Corner(int x, int z) const {
    const uint32_t noise = (uint32_t(x) * 73856093u ^ uint32_t(z) * 19349663u) * 2654435761u;
    const Vec2 aside{float(noise >> 24) / 255 - 0.5f, float(noise >> 16 & 255) / 255 - 0.5f};
    const Vec2 at = (Vec2{float(x), float(z)} + aside * 0.5f) * cell;
    return {at.x, HeightAt(at), at.y};
}

Shapes::Shape Archipelago::Triangles() const {
    Shapes::Shape triangles;
    const auto addCoastal = [&](int left, int near) {
        Vec3 corners[cellsInSquare + 1][cellsInSquare + 1];  // each is expensive, and shared by up to four cells
        for (int z = 0; z <= cellsInSquare; z++)
            for (int x = 0; x <= cellsInSquare; x++) corners[z][x] = Corner(left + x, near + z);
        for (int z = 0; z < cellsInSquare; z++)
            for (int x = 0; x < cellsInSquare; x++) {
                // The flatter diagonal follows ridges and valleys.
                const Vec3 a = corners[z][x], b = corners[z + 1][x], c = corners[z + 1][x + 1], d = corners[z][x + 1];
                const bool rising = std::abs(a.y - c.y) < std::abs(b.y - d.y);
                triangles.push_back({a, b, rising ? c : d});
                triangles.push_back({rising ? a : b, c, d});
            }
    };

    // A square of open water is a fan of triangles around its centre. On a side next to a coastal square, the fan has a corner for every
    // corner of the fine grid, because otherwise the sky would show through the gaps.
    const auto addOpen = [&](int column, int row) {
        int x = column * cellsInSquare, z = row * cellsInSquare;
        const Vec3 middle = Corner(x + cellsInSquare / 2, z + cellsInSquare / 2);
        for (const auto [right, ahead] : {std::pair{0, 1}, {1, 0}, {0, -1}, {-1, 0}}) {
            const int step = IsCoastal(column - ahead, row + right) ? 1 : cellsInSquare;  // asks for the square beyond this side
            for (int done = 0; done < cellsInSquare; done += step, x += right * step, z += ahead * step)
                triangles.push_back({middle, Corner(x, z), Corner(x + right * step, z + ahead * step)});
        }
    };

    const int half = int(std::ceil(size / 2 / (cell * cellsInSquare)));
    for (int row = -half; row < half; row++)
        for (int column = -half; column < half; column++)
            if (IsCoastal(column, row))
                addCoastal(column * cellsInSquare, row * cellsInSquare);
            else
                addOpen(column, row);
    return triangles;
}

Colour Archipelago::LandColour(const Polygon& triangle) const {
    const Vec3 middle = (triangle[0] + triangle[1] + triangle[2]) / 3;
    const Colour green = Lerp(grass, meadow, Ramp(0.35f, 0.65f, Ground::Wave({middle.x, middle.z}, 110, seed + 3)));
    const float steepness = 1 - std::abs(Shapes::Normal(triangle).y);

    // Snow slides off steep slopes, and its border is ragged: it begins this many metres above the snowline.
    const float bare = 160 * steepness + 60 * Ground::Wave({middle.x, middle.z}, 70, seed + 5);
    if (middle.y - bare > snowline) return snow;
    return Lerp(green, rock, Ramp(0.24f, 0.42f, steepness + middle.y / 1500));  // less grows higher up
}

Colour Archipelago::SeaColour(Vec3 bed) const {
    const Colour open = Lerp(deep, shallows, 0.16f * Ramp(0.4f, 0.75f, Ground::Wave({bed.x, bed.z}, 700, seed + 4)));
    return Lerp(shallows, open, std::sqrt(InverseLerp(surfDepth * 2, seaDepth, -bed.y)));
}

void Archipelago::AddLandTo(MeshBuilder& builder) const {
    for (Polygon& piece : Triangles()) {
        const Colour colour = LandColour(piece);
        CutBelow(piece, 0);                                         // the sea bed isn't shown
        const Polygon beach = CutBelow(piece, beachHeight + 0.5f);  // with the foot of the slope behind it
        if (!beach.empty()) builder.Add({beach}, {}, {.colour = sand, .lightAtFoot = 1, .variation = 0.04f});
        if (!piece.empty()) builder.Add({piece}, {}, {.colour = colour, .lightAtFoot = 1, .variation = 0.08f});
    }
}

void Archipelago::AddSeaTo(MeshBuilder& builder) const {
    const auto addSurface = [&](Polygon bed, auto colourAt) {
        std::vector<Colour> colours;
        for (Vec3& corner : bed) {
            colours.push_back(colourAt(corner));
            corner.y = 0;
        }
        if (!bed.empty()) builder.AddShaded(bed, colours);
    };
    for (Polygon& piece : Triangles()) {
        addSurface(CutBelow(piece, -surfDepth), [&](Vec3 bed) { return SeaColour(bed); });
        addSurface(CutBelow(piece, 0), [&](Vec3 bed) { return Lerp(foam, shallows, 0.75f * -bed.y / surfDepth); });
    }
}
