#include "engine/models/Ground.h"

#include <algorithm>
#include <random>

#include "engine/math/Maths.h"

// Each seed uses another part of the same noise.
float Ground::Wave(Vec2 point, float length, unsigned seed) {
    const float offset = 100 + 17.3f * float(seed % 100);
    return PerlinNoise(point.x / length + offset, point.y / length + offset);
}

// Distance from the centre of an oval, whose border is at 1.
static float OvalDistance(Vec2 point, Vec2 at, Vec2 size) {
    const Vec2 away = point - at;
    return Vec2{away.x / size.x, away.y / size.y}.Length() * 2;
}

using Polygon = std::vector<Vec3>;

static Vec2 Flat(Vec3 point) {
    return {point.x, point.z};
}

// Distance from the middle line of a strip. `share` says where on that line the nearest point is, from 0 at the start to 1 at the end. Each
// segment counts the same, however long it is.
static float DistanceFrom(const Ground::Road& road, Vec2 point, float* share = nullptr) {
    float nearest = INFINITY;
    for (size_t i = 0; i + 1 < road.points.size(); i++) {
        const Vec2 from = road.points[i], along = road.points[i + 1] - from;
        const float part = Clamp01(Dot(point - from, along) / std::max(along.LengthSquared(), 0.0001f));
        const float squared = (point - (from + along * part)).LengthSquared();
        if (squared >= nearest) continue;
        nearest = squared;
        if (share) *share = (float(i) + part) / float(road.points.size() - 1);
    }
    return std::sqrt(nearest);
}

static bool IsOn(const Ground::Road& road, Vec2 point, float margin = 0) {
    float share = 0;
    if (DistanceFrom(road, point, &share) >= road.width / 2 + margin) return false;
    if (!road.straight || (share > 0 && share < 1)) return true;

    // The nearest point is an end, where the strip is cut off. It reaches a little further, because otherwise a gap, and in it a wall,
    // would be left between strips that touch.
    constexpr float overlap = 0.01f;
    const size_t last = road.points.size() - 1;
    const Vec2 end = road.points[share > 0 ? last : 0], before = road.points[share > 0 ? last - 1 : 1];
    return Dot(point - end, (end - before).Normalised()) < overlap;
}

static float DepthOf(const Ground::Gorge& gorge, Vec2 point) {
    float share = 0;
    DistanceFrom(gorge.strip, point, &share);
    return Lerp(gorge.strip.depth, gorge.endDepth, share);
}

// Cuts off the part of a convex polygon that is inside something and returns it. Either part may be empty.
static Polygon CutOut(Polygon& polygon, const auto& isPointInside) {
    const auto isInside = [&](Vec3 corner) { return isPointInside(Flat(corner)); };
    if (std::ranges::none_of(polygon, isInside)) return {};  // nearly always
    Polygon inside, outside;
    for (size_t i = 0; i < polygon.size(); i++) {
        const Vec3 corner = polygon[i], next = polygon[(i + 1) % polygon.size()];
        const bool isIn = isInside(corner);
        (isIn ? inside : outside).push_back(corner);
        if (isIn == isInside(next)) continue;

        // Bisection finds where the edge crosses the border. It always goes from the inside out, so that the neighbour gets exactly the
        // same point on this edge.
        Vec3 in = isIn ? corner : next, out = isIn ? next : corner;
        for (int step = 0; step < 8; step++) {
            const Vec3 middle = (in + out) / 2;
            (isInside(middle) ? in : out) = middle;
        }
        for (Polygon* side : {&inside, &outside}) side->push_back((in + out) / 2);
    }
    polygon = std::move(outside);
    return inside;
}

// Cuts off the part that lies on a strip, or within `margin` of it.
static Polygon CutOut(Polygon& polygon, const Ground::Road& strip, float margin = 0) {
    return CutOut(polygon, [&](Vec2 point) { return IsOn(strip, point, margin); });
}

const Ground::Road* Ground::RoadAt(Vec2 point, float margin) const {
    for (size_t i = roads.size(); i-- > 0;)
        if (IsOn(roads[i], point, margin)) return &roads[i];
    return nullptr;
}

float Ground::SunkAt(Vec2 point) const {
    for (const Gorge& gorge : gorges)
        if (IsOn(gorge.strip, point)) return DepthOf(gorge, point);
    return 0;
}

float Ground::RimAt(Vec2 point) const {
    const Vec2 outside{std::max(std::abs(point.x) - size.x / 2, 0.f), std::max(std::abs(point.y) - size.y / 2, 0.f)};
    if (rimWidth <= 0 || outside == Vec2{}) return 0;
    return rimHeight * SmoothStep(0, 1, outside.Length() / rimWidth) * (0.4f + 1.1f * Wave(point, 70, seed + 2));
}

float Ground::PatchAt(Vec2 point) const {
    if (!hasPatches) return 1;  // thin everywhere, so there are no tufts, either
    const float mixed = 0.5f * Wave(point, 12, seed + 3) + 0.5f * Wave(point, 43, seed + 4);  // so that small patches come in groups
    return SmoothStep(0, 1, InverseLerp(0.34f, 0.66f, mixed));
}

float Ground::HeightAt(Vec2 point) const {
    return SurfaceAt(point) - SunkAt(point);
}

float Ground::HillsAt(Vec2 point) const {
    float height = waves * (2 * Wave(point, 24, seed) - 1) + RimAt(point);
    for (const Hill& hill : hills) height += hill.height * SmoothStep(1, 0, OvalDistance(point, hill.at, hill.size));
    return height;
}

constexpr float paddyShare = 0.5f;  // of each step; the rest is the bank up to the next one

// There are no paddies in villages, nor on the hills around the map.
bool Ground::IsPaddy(Vec2 point) const {
    const float steps = HillsAt(point) / terraces;
    return steps - std::floor(steps) < paddyShare && RimAt(point) < rimHeight * 0.1f &&
           std::ranges::none_of(levels, [&](const Level& level) { return OvalDistance(point, level.at, level.size) < 1.15f; });
}

float Ground::WaterAt(Vec2 point) const {
    constexpr float depth = 0.4f;  // metres; paddies are only painted on the ground, so their water counts as standing above it
    return terraces > 0 && IsPaddy(point) && !RoadAt(point) ? SurfaceAt(point) + depth : -INFINITY;
}

float Ground::SurfaceAt(Vec2 point) const {
    float height = HillsAt(point);
    if (terraces > 0) {
        const float steps = height / terraces, whole = std::floor(steps);
        height = terraces * (whole + std::max(steps - whole - paddyShare, 0.f) / (1 - paddyShare));
    }
    for (const Level& level : levels)  // flat up to 0.8 of its oval, then a slope into the landscape
        height = Lerp(level.height, height, SmoothStep(0, 1, InverseLerp(0.8f, 1.3f, OvalDistance(point, level.at, level.size))));
    for (const Road& road : roads)  // the banks of a stream begin just outside it
        if (road.depth != 0)
            height -= road.depth * SmoothStep(0, 1, InverseLerp(road.width * 0.6f, road.width * 0.15f, DistanceFrom(road, point)));
    return height;
}

// The positions of the grid lines along one axis.
static std::vector<float> GridLines(float size, float cell) {
    std::vector<float> lines;
    const int cells = std::max(1, int(size / cell));
    for (int i = 0; i <= cells; i++) lines.push_back(size * (float(i) / float(cells) - 0.5f));
    return lines;
}

Colour Ground::ColourOf(const Polygon& triangle) const {
    const Vec2 flat = Flat((triangle[0] + triangle[1] + triangle[2]) / 3);
    Colour colour = Lerp(grass, meadow, InverseLerp(0.25f, 0.6f, Wave(flat, 30, seed + 1)));
    const float shade = Lerp(0.74f, 1.12f, PatchAt(flat));
    colour = colour * Colour{shade, shade, shade, 1};
    if (rimWidth > 0) colour = Lerp(colour, heights, InverseLerp(0, rimHeight * 0.3f, RimAt(flat)));
    const float steepness = 1 - std::abs(Shapes::Normal(triangle).y);
    return Lerp(colour, rock, InverseLerp(0.16f, 0.3f, steepness));
}

void Ground::AddTo(MeshBuilder& builder) const {
    const auto columns = GridLines(size.x, cell), rows = GridLines(size.y, cell);

    std::vector<Vec3> corners;
    for (float z : rows)
        for (float x : columns) corners.push_back(On({x, z}));

    for (size_t row = 0; row + 1 < rows.size(); row++)
        for (size_t column = 0; column + 1 < columns.size(); column++) {
            const Vec3* near = &corners[row * columns.size() + column];
            AddCell(builder, {near[0], near[columns.size()], near[columns.size() + 1], near[1]}, (row + column) % 2);
        }

    AddRim(builder);
    AddTufts(builder);
}

// Adds two triangles. The diagonals alternate from cell to cell.
void Ground::AddCell(MeshBuilder& builder, const std::array<Vec3, 4>& corners, bool isOdd) const {
    const auto& [a, b, c, d] = corners;
    AddTriangle(builder, {a, b, isOdd ? c : d});
    AddTriangle(builder, {isOdd ? a : b, c, d});
}

// The rim consists of strips along the grid's sides, each wider than the last. The triangles get longer, too, because narrow ones
// would make the hills look pleated.
void Ground::AddRim(MeshBuilder& builder) const {
    std::vector<float> lines{0};  // the strips' borders, as distances from the grid
    for (float step = cell * 1.5f; lines.back() < rimWidth - 0.01f; step *= 1.35f) lines.push_back(std::min(lines.back() + step, rimWidth));

    for (const Vec2 out : {Vec2{0, 1}, Vec2{1, 0}, Vec2{0, -1}, Vec2{-1, 0}}) {
        const Vec2 left{-out.y, out.x}, corner{size.x / 2 * (out + left).x, size.y / 2 * (out + left).y};
        for (size_t line = 0; line + 1 < lines.size(); line++) {
            // 1. The strip lies between two rows of points. The innermost row has the grid's own points.
            const auto near = RimPoints(corner + out * lines[line], left * -1, line ? lines[line] - lines[line - 1] : 0);
            const auto far = RimPoints(corner + out * lines[line + 1], left * -1, lines[line + 1] - lines[line]);
            for (size_t i = 0, j = 0; i + 1 < near.size() || j + 1 < far.size();) {
                // The row that has come less far gives the triangle's third corner.
                const bool isFarNext =
                    i + 1 == near.size() || (j + 1 < far.size() && Distance(far[0], far[j + 1]) <= Distance(near[0], near[i + 1]));
                const Vec3 a = On(near[i]), b = On(far[j]);
                AddTriangle(builder, {a, b, On(isFarNext ? far[++j] : near[++i])});
            }

            // 2. The corner of the rim, beyond the strip's left end, is a grid of its own.
            const auto at = [&](size_t outside, size_t beside) { return On(corner + out * lines[outside] + left * lines[beside]); };
            for (size_t beside = 0; beside + 1 < lines.size(); beside++)
                AddCell(builder, {at(line, beside + 1), at(line + 1, beside + 1), at(line + 1, beside), at(line, beside)},
                        (line + beside) % 2);
        }
    }
}

// The points of a strip's border, from one end to the other. They are half the strip's width apart, but as close as the grid's where a
// road may cross.
std::vector<Vec2> Ground::RimPoints(Vec2 from, Vec2 way, float stripWidth) const {
    const float length = way.x != 0 ? size.x : size.y;
    const int steps = std::max(1, int(length / std::max(stripWidth / 2, cell)));
    const float step = length / float(steps);
    std::vector<Vec2> points{from};
    for (int i = 0; i < steps; i++) {
        const bool isFine = step > cell * 1.5f && RoadAt(from + way * (step * (float(i) + 0.5f)), step / 2);
        const int parts = isFine ? int(step / cell) : 1;
        for (int part = 1; part <= parts; part++) points.push_back(from + way * (step * (float(i) + float(part) / float(parts))));
    }
    return points;
}

// A stream's banks follow the stream and not the grid, because otherwise the water's edge would be jagged.
std::vector<Polygon> Ground::CutAlongStreams(Polygon triangle) const {
    // Lines along a bank: how far each is outside the stream's edge, as a share of the stream's width. Below 0 is inside.
    constexpr float top = 0, middle = -0.2f, foot = -0.35f;
    std::vector<Polygon> pieces{std::move(triangle)};
    for (const Road& road : roads) {
        if (road.depth == 0) continue;
        for (float line : {top, middle, foot})
            for (size_t i = pieces.size(); i-- > 0;)
                if (Polygon inside = CutOut(pieces[i], road, road.width * line); !inside.empty()) pieces.push_back(std::move(inside));
    }
    if (pieces.size() == 1) return pieces;

    // The new corners are still on the flat triangle. This puts them on the banks.
    for (Polygon& piece : pieces)
        for (Vec3& corner : piece) corner = On(Flat(corner));
    return pieces;
}

// Cuts the triangle along the borders of gorges and roads, so that these are sharp however large the cells are.
void Ground::AddTriangle(MeshBuilder& builder, Polygon triangle) const {
    const Colour colour = ColourOf(triangle);
    for (Polygon& piece : CutAlongStreams(std::move(triangle))) {
        for (const Gorge& gorge : gorges) {
            Polygon sunk = CutOut(piece, gorge.strip);
            for (Vec3& corner : sunk) corner.y -= DepthOf(gorge, Flat(corner));
            AddSides(builder, sunk, &gorge);
            AddPainted(builder, std::move(sunk), colour * gorge.strip.colour);
        }
        AddSides(builder, piece, nullptr);
        AddPainted(builder, std::move(piece), colour);
    }
}

void Ground::AddPainted(MeshBuilder& builder, Polygon piece, Colour colour) const {
    for (size_t i = roads.size(); i-- > 0;)
        if (const Polygon on = CutOut(piece, roads[i]); !on.empty())
            builder.Add({on}, {}, {.colour = roads[i].colour, .lightAtFoot = 1, .variation = 0.035f, .outlined = false});

    // Grass is worn beside a road, which would otherwise look cut out with a knife.
    constexpr float verge = 1.3f;  // metres
    for (size_t i = roads.size(); i-- > 0;)
        if (const Polygon beside = CutOut(piece, roads[i], verge); !beside.empty())
            builder.Add({beside}, {},
                        {.colour = Lerp(colour, roads[i].colour, 0.4f), .lightAtFoot = 1, .variation = 0.05f, .outlined = false});
    if (terraces > 0)
        if (const Polygon flooded = CutOut(piece, [&](Vec2 point) { return IsPaddy(point); }); !flooded.empty())
            builder.Add({flooded}, {},
                        {.colour = Lerp(paddy, colour, 0.5f * Wave(Flat(flooded[0]), 40, seed + 5)), .lightAtFoot = 1, .outlined = false});
    if (!piece.empty()) builder.Add({piece}, {}, {.colour = colour, .lightAtFoot = 1, .variation = 0.05f, .outlined = false});
}

// Adds a wall below each edge of the piece where the ground drops into a gorge, even if it drops only at one end of the edge. If the piece
// itself lies in `gorge`, only a deeper one counts.
void Ground::AddSides(MeshBuilder& builder, const Polygon& piece, const Gorge* gorge) const {
    // Metres: how far outside the edge the ground is checked, and how much lower it must be there. A ramp falls less, and needs no wall.
    constexpr float outside = 0.05f, leastDrop = 0.012f;
    for (size_t i = 0; i < piece.size() && !gorges.empty(); i++) {
        const Vec3 from = piece[i], to = piece[(i + 1) % piece.size()];
        const Vec2 outward = Flat(Cross(to - from, Vec3::Up)).Normalised();
        float drop = 0;
        for (float share : {0.01f, 0.5f, 0.99f}) {
            const Vec2 at = Flat(Lerp(from, to, share));
            drop = std::max(drop, SunkAt(at + outward * outside) - (gorge ? DepthOf(*gorge, at) : 0));
        }
        const Vec3 down = Vec3::Up * -(drop + 1);  // a metre into the floor, so that there is no gap
        if (drop > leastDrop)
            builder.Add({{to, from, from + down, to + down}}, {},
                        {.colour = rock, .lightAtFoot = 0.6f, .variation = 0.05f, .outlined = false});
    }
}

void Ground::AddTufts(MeshBuilder& builder) const {
    std::minstd_rand random(seed);
    auto share = [&] { return float(random() % 10000) / 10000; };
    for (int i = 0; i < tufts; i++) {
        const Vec2 at{size.x * (share() - 0.5f), size.y * (share() - 0.5f)};
        const float height = 0.3f + 0.4f * share(), turn = 360 * share();
        if (RoadAt(at, 0.3f) || PatchAt(at) > 0.8f) continue;  // tufts grow only where growth is thick

        // Two or three blades that lean apart and can be seen from both sides.
        Shapes::Shape blades;
        for (int blade = 0; blade < 2 + i % 2; blade++) {
            const Quat way = Quat::Euler(0, turn + 120 * float(blade), 0);
            const Vec3 left = way * Vec3{-0.07f, -0.05f, 0}, right = way * Vec3{0.07f, -0.05f, 0},
                       tip = way * Vec3{0, height, 0.35f * height};
            blades.push_back({left, tip, right});
            blades.push_back({right, tip, left});
        }
        builder.Add(blades, {{at.x, HeightAt(at), at.y}}, {.colour = tuft, .lightAtFoot = 0.6f, .outlined = false});
    }
}

void Ground::AddWaterTo(MeshBuilder& builder, const Road& stream) const {
    // 1. Pairs of points on both banks along the stream, as close together as those of the ground.
    struct Bank {
        Vec3 left, right;
    };
    std::vector<Bank> banks;
    for (size_t i = 0; i + 1 < stream.points.size(); i++) {
        const Vec2 from = stream.points[i], along = stream.points[i + 1] - from;
        const Vec2 before = i ? stream.points[i] - stream.points[i - 1] : along;
        const int steps = std::max(1, int(along.Length() / cell));
        const bool isLast = i + 2 == stream.points.size();  // it also has a point at its end
        for (int step = 0; step < steps + isLast; step++) {
            const Vec2 at = from + along * (float(step) / float(steps));
            const Vec2 way = (step ? along : along.Normalised() + before.Normalised()).Normalised();
            const Vec2 across = Vec2{way.y, -way.x} * (stream.width / 2);
            const float height = HeightAt(at) + stream.depth;
            banks.push_back({{at.x - across.x, height, at.y - across.y}, {at.x + across.x, height, at.y + across.y}});
        }
    }

    // 2. Water never flows uphill.
    for (size_t i = 1; i < banks.size(); i++) banks[i].left.y = banks[i].right.y = std::min(banks[i].left.y, banks[i - 1].left.y);

    for (size_t i = 0; i + 1 < banks.size(); i++)
        builder.Add({{banks[i].left, banks[i + 1].left, banks[i + 1].right, banks[i].right}}, {},
                    {.colour = stream.colour, .lightAtFoot = 1, .variation = 0.04f});
}
