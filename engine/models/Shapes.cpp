#include "engine/models/Shapes.h"

#include <algorithm>
#include <random>

#include "engine/math/Maths.h"

namespace Shapes {

Vec3 Normal(std::span<const Vec3> polygon) {
    // The sum over all corners also works for polygons that are slightly bent.
    Vec3 sum;
    for (size_t i = 0; i < polygon.size(); i++) sum += Cross(polygon[i] - polygon[0], polygon[(i + 1) % polygon.size()] - polygon[0]);
    const float length = sum.Length();
    return length > 0 ? sum / length : Vec3{};
}

// Makes every polygon of a convex body face outwards.
static void TurnOutward(Shape& shape) {
    Vec3 centre;
    size_t corners = 0;
    for (const Polygon& polygon : shape)
        for (Vec3 corner : polygon) {
            centre += corner;
            corners++;
        }
    centre = centre / float(std::max<size_t>(corners, 1));
    for (Polygon& polygon : shape)
        if (Dot(Normal(polygon), polygon[0] - centre) < 0) std::ranges::reverse(polygon);
}

Shape Prism(std::span<const Vec2> profile, float width, float bevel, float taper) {
    const size_t count = profile.size();
    if (count < 3) return {};
    auto corner = [&](size_t i) { return profile[i % count]; };

    // 1. A bevel takes at most a third of the shortest edge.
    float shortest = width, lowest = profile[0].y, highest = profile[0].y;
    for (size_t i = 0; i < count; i++) {
        shortest = std::min(shortest, Distance(corner(i), corner(i + 1)));
        lowest = std::min(lowest, corner(i).y);
        highest = std::max(highest, corner(i).y);
    }
    bevel = Clamp(bevel, 0, shortest / 3);
    const float half = width / 2;
    auto at = [&](Vec2 p, float x) { return Vec3{x * Lerp(1.f, taper, InverseLerp(lowest, highest, p.y)), p.y, p.x}; };

    Shape shape;
    if (bevel == 0) {
        Polygon left, right;
        for (size_t i = 0; i < count; i++) {
            left.push_back(at(corner(i), -half));
            right.push_back(at(corner(i), half));
            shape.push_back({at(corner(i), -half), at(corner(i), half), at(corner(i + 1), half), at(corner(i + 1), -half)});
        }
        shape.push_back(left);
        shape.push_back(right);
        TurnOutward(shape);
        return shape;
    }

    // 2. Each corner is cut at two points. On both ends of the prism it lies further inside.
    std::vector<Vec2> before, after, inside;
    for (size_t i = 0; i < count; i++) {
        const Vec2 here = corner(i), back = (corner(i + count - 1) - here).Normalised(), on = (corner(i + 1) - here).Normalised();
        before.push_back(here + back * bevel);
        after.push_back(here + on * bevel);
        const float sine = std::abs(back.x * on.y - back.y * on.x);
        const float cut = bevel / std::max(sine, 0.3f);  // the sharper the corner, the deeper the cut, up to a limit
        inside.push_back(here + (back + on) * cut);
    }

    // 3. Faces along the edges, cuts at the corners, and the same towards both ends.
    const float straight = half - bevel;
    Polygon ends[2];
    for (size_t i = 0; i < count; i++) {
        const size_t next = (i + 1) % count;
        shape.push_back({at(after[i], -straight), at(after[i], straight), at(before[next], straight), at(before[next], -straight)});
        shape.push_back({at(before[i], -straight), at(before[i], straight), at(after[i], straight), at(after[i], -straight)});
        for (int end = 0; end < 2; end++) {
            const float side = end ? 1.f : -1.f;
            shape.push_back({at(after[i], side * straight), at(before[next], side * straight), at(inside[next], side * half),
                             at(inside[i], side * half)});
            shape.push_back({at(before[i], side * straight), at(after[i], side * straight), at(inside[i], side * half)});
            ends[end].push_back(at(inside[i], side * half));
        }
    }
    shape.push_back(ends[0]);
    shape.push_back(ends[1]);
    TurnOutward(shape);
    return shape;
}

Shape Box(Vec3 size, float bevel) {
    const float y = size.y / 2, z = size.z / 2;
    const Vec2 profile[] = {{-z, -y}, {-z, y}, {z, y}, {z, -y}};
    return Prism(profile, size.x, bevel);
}

Shape Stack(std::span<const Ring> rings, int sides, float rough, unsigned seed) {
    if (rings.size() < 2 || sides < 3) return {};
    std::minstd_rand random(seed);
    auto moved = [&] { return rough * (float(random() % 2001) / 1000 - 1); };

    // 1. Turn the ring by half a side, so that flat sides face the axes, and stretch it to the full width again.
    std::vector<Vec2> round;
    Vec2 reach;
    for (int i = 0; i < sides; i++) {
        const float angle = 2 * Pi * (float(i) + 0.5f) / float(sides);
        round.push_back({std::sin(angle), std::cos(angle)});
        reach = {std::max(reach.x, std::abs(round.back().x)), std::max(reach.y, std::abs(round.back().y))};
    }

    // 2. The corners, each ring clockwise when seen from above.
    std::vector<Polygon> corners;
    for (const Ring& ring : rings) {
        Polygon& polygon = corners.emplace_back();
        for (Vec2 r : round) {
            const Vec3 corner{r.x / reach.x * ring.halfWidth, ring.y, r.y / reach.y * ring.halfLength + ring.shift};
            polygon.push_back(corner + Vec3{moved(), moved(), moved()});
        }
    }

    // 3. The surface between neighbouring rings. Moving corners bends a quad, so it becomes two triangles.
    Shape shape;
    for (size_t r = 0; r + 1 < corners.size(); r++)
        for (size_t i = 0; i < size_t(sides); i++) {
            const size_t next = (i + 1) % size_t(sides);
            const Vec3 a = corners[r][i], b = corners[r + 1][i], c = corners[r + 1][next], d = corners[r][next];
            if (rough > 0) {
                shape.push_back({a, c, b});
                shape.push_back({a, d, c});
            } else {
                shape.push_back({a, d, c, b});
            }
        }

    // 4. Both ends.
    shape.push_back(corners.back());
    shape.emplace_back(corners.front().rbegin(), corners.front().rend());
    return shape;
}

// A random direction; all are equally likely.
static Vec3 AnyDirection(std::minstd_rand& random) {
    const float y = float(random() % 20001) / 10000 - 1, angle = float(random() % 36000) / 100 * Radians;
    return Vec3{std::sin(angle), 0, std::cos(angle)} * std::sqrt(1 - y * y) + Vec3::Up * y;
}

// The twenty faces of an icosahedron, each cut into `detail` rows of triangles, on a sphere of radius 1.
static Shape UnitBall(int detail) {
    // Ten of its corners lie alternately above and below the equator, at a latitude of arctan 1/2; the other two are the poles.
    const auto ring = [](int i) { return Quat::Euler(i % 2 ? 26.565f : -26.565f, 36 * float(i % 10), 0).Forward(); };
    Shape shape;
    for (int face = 0; face < 20; face++) {
        const int i = face / 2;
        const Vec3 a = ring(i), b = ring(i + 2), c = face % 2 ? ring(i + 1) : Vec3::Up * (i % 2 ? -1.f : 1.f);
        const auto at = [&](int u, int v) { return (a * float(detail - u - v) + b * float(u) + c * float(v)).Normalised(); };
        for (int u = 0; u < detail; u++)
            for (int v = 0; u + v < detail; v++) {
                shape.push_back({at(u, v), at(u + 1, v), at(u, v + 1)});
                if (u + v + 1 < detail) shape.push_back({at(u + 1, v), at(u + 1, v + 1), at(u, v + 1)});
            }
    }
    TurnOutward(shape);
    return shape;
}

Shape Ball(const BallSettings& settings) {
    // 1. Lumps are waves through the ball, each shorter and lower than the one before. `7 * wave.x` shifts their phases.
    std::minstd_rand random(settings.seed);
    random.discard(10);  // similar seeds begin with similar numbers
    std::vector<Vec3> waves, craters;
    for (int i = 0; i < 9; i++) waves.push_back(AnyDirection(random) * (2 + 1.3f * float(i)));
    for (int i = 0; i < settings.craters; i++) craters.push_back(AnyDirection(random));

    const auto radiusAt = [&](Vec3 way) {
        float radius = 1;
        for (Vec3 wave : waves) radius += settings.lumps * std::sin(Dot(way, wave) + 7 * wave.x) * 1.2f / wave.Length();

        // 2. A crater is a bowl with a raised rim.
        for (size_t i = 0; i < craters.size(); i++) {
            const float width = 0.24f + 0.08f * float(i % 3), far = Distance(way, craters[i]) / width;
            radius += width * (far < 1 ? 0.6f * far * far - 0.45f : 0.15f * InverseLerp(1.5f, 1, far));
        }
        return radius;
    };

    Shape shape = UnitBall(std::max(settings.detail, 1));
    for (Polygon& triangle : shape)
        for (Vec3& corner : triangle) {
            corner = corner * settings.size * (radiusAt(corner) / 2);
            corner.y = std::max(corner.y, settings.floor);
        }
    return shape;
}

Shape Stars(int count, float distance, float size, float band, unsigned seed) {
    std::minstd_rand random(seed);
    random.discard(10);  // similar seeds begin with similar numbers
    Shape shape;
    for (int i = 0; i < count; i++) {
        Vec3 way = AnyDirection(random);
        const float anyShare = std::abs(AnyDirection(random).y);  // evenly distributed over 0..1, like the heights of random directions
        way.y *= Lerp(1.f, anyShare / 4, band);                   // with `band` 1, a star keeps at most a quarter of its height
        const Quat facing = Quat::Look(way);
        const Vec3 middle = facing.Forward() * distance, right = facing.Right() * (size / 2), up = facing.Up() * (size / 2);
        shape.push_back({middle - right, middle + up, middle + right, middle - up});
    }
    return shape;
}

}
