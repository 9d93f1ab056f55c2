#include "engine/drawing/Ground.h"

#include <random>

#include "engine/math/Maths.h"

// Noise repeats itself around 0, so the country lies somewhere else in it.
static float Wave(Vec2 point, float length, unsigned seed) {
    const float offset = 100 + 17.3f * float(seed % 100);
    return PerlinNoise(point.x / length + offset, point.y / length + offset);
}

float Ground::HeightAt(Vec2 point) const {
    return waves * (2 * Wave(point, 24, seed) - 1);
}

float Ground::RoadEdge(Vec2 point, Vec2* away) const {
    float nearest = INFINITY;
    for (const Road& road : roads)
        for (size_t i = 0; i + 1 < road.points.size(); i++) {
            const Vec2 from = road.points[i], along = road.points[i + 1] - from;
            const float share = Clamp01(Dot(point - from, along) / std::max(along.LengthSquared(), 0.0001f));
            const Vec2 off = point - (from + along * share);
            const float edge = off.Length() - road.width / 2;
            if (edge >= nearest) continue;
            nearest = edge;
            if (away) *away = off.Normalised();
        }
    return nearest;
}

void Ground::AddTo(MeshBuilder& builder) const {
    const int columns = std::max(1, int(size.x / cell)), rows = std::max(1, int(size.y / cell));

    // 1. Corners near the edge of a road move onto it, so roads have clean borders.
    auto corner = [&](int column, int row) {
        Vec2 p{size.x * (float(column) / float(columns) - 0.5f), size.y * (float(row) / float(rows) - 0.5f)};
        Vec2 away;
        const float edge = RoadEdge(p, &away);
        if (std::abs(edge) < cell * 0.5f) p -= away * edge;
        return Vec3{p.x, HeightAt(p), p.y};
    };
    std::vector<Vec3> corners;
    for (int row = 0; row <= rows; row++)
        for (int column = 0; column <= columns; column++) corners.push_back(corner(column, row));

    // 2. Two triangles a cell, with changing diagonals; each has one colour.
    auto add = [&](Vec3 a, Vec3 b, Vec3 c) {
        const Vec3 middle = (a + b + c) / 3;
        const Vec2 flat{middle.x, middle.z};
        const bool onRoad = RoadEdge(flat) < 0;
        const Colour colour = onRoad ? road : Lerp(grass, meadow, InverseLerp(0.25f, 0.6f, Wave(flat, 30, seed + 1)));
        builder.Add({{a, b, c}}, {}, {.colour = colour, .dark = 1, .spread = 0.05f});
    };
    for (int row = 0; row < rows; row++)
        for (int column = 0; column < columns; column++) {
            const Vec3* near = &corners[size_t(row * (columns + 1) + column)];
            const Vec3 a = near[0], b = near[columns + 1], c = near[columns + 2], d = near[1];
            if ((row + column) % 2)
                add(a, b, c), add(a, c, d);
            else
                add(a, b, d), add(b, c, d);
        }

    AddTufts(builder);
}

void Ground::AddTufts(MeshBuilder& builder) const {
    std::minstd_rand random(seed);
    auto share = [&] { return float(random() % 10000) / 10000; };
    for (int i = 0; i < tufts; i++) {
        const Vec2 at{size.x * (share() - 0.5f), size.y * (share() - 0.5f)};
        const float height = 0.3f + 0.4f * share(), turn = 360 * share();
        if (RoadEdge(at) < 0.3f) continue;

        // Two or three blades that lean apart, seen from both sides.
        Shapes::Shape blades;
        for (int blade = 0; blade < 2 + i % 2; blade++) {
            const Quat way = Quat::Euler(0, turn + 120 * float(blade), 0);
            const Vec3 left = way * Vec3{-0.07f, -0.05f, 0}, right = way * Vec3{0.07f, -0.05f, 0},
                       tip = way * Vec3{0, height, 0.35f * height};
            blades.push_back({left, tip, right});
            blades.push_back({right, tip, left});
        }
        builder.Add(blades, {{at.x, HeightAt(at), at.y}}, {.colour = FromHex(0x5F8038), .dark = 0.6f});
    }
}
