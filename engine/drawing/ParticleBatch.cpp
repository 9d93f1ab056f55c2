#include "engine/drawing/ParticleBatch.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/View.h"

// Thins out smoke and glare right in front of the camera, within the reach in which things turn to glass. It also thins out any
// particle that would fill more than `most` of the picture's height.
static PackedColour ThinnedOut(PackedColour colour, float depth, float width, float most, const View& view) {
    const float reach = view.things.reach, allowed = most * 2 * view.HalfHeightAt(std::max(depth, view.nearest));
    if (depth >= reach && width <= allowed) return colour;
    const float near = depth < reach ? SmoothStep(0, 1, depth / reach * 1.5f - 0.5f) : 1;  // nothing is left in the nearest third
    const float large = width > allowed ? SmoothStep(0, 1, 2 - width / allowed) : 1;
    const int share = int(256 * near * large);
    const auto thinned = [share](uint8_t channel) { return uint8_t(channel * share >> 8); };
    return {thinned(colour.r), thinned(colour.g), thinned(colour.b), thinned(colour.a)};
}

// Lights smoke from above. `height` is 1 at a puff's top and -1 at its foot, at most 1.4 at its corners. Glow has no dark side.
static PackedColour Lit(PackedColour colour, float height) {
    if (colour.a == 0) return colour;
    const int share = int(256 * (0.88f + 0.08f * height));
    const auto shaded = [share](uint8_t channel) { return uint8_t(channel * share >> 8); };
    return {shaded(colour.r), shaded(colour.g), shaded(colour.b), colour.a};
}

// Transparent pixels cost as much to blend as others, so a large particle is cut down to an octagon around its oval: three quads.
static void AddQuads(const ParticleBatch::Particle& p, PackedColour colour, const View& view, std::vector<ParticleBatch::Corner>& corners) {
    constexpr float large = 0.04f;  // size divided by distance: about thirty pixels
    constexpr float c = 0.4143f;    // half a side of an octagon that is 2 wide
    static constexpr Vec2 square[] = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
    static constexpr Vec2 octagon[] = {{-1, -c}, {-1, c}, {-c, 1}, {-c, -1}, {-c, -1}, {-c, 1},
                                       {c, 1},   {c, -1}, {c, -1}, {c, 1},   {1, c},   {1, -c}};

    // 1. Drawn nearer and smaller to match, the particle looks the same, but has no hard edge where it meets the ground.
    const Vec3 right = view.camera.rotation.Right(), up = view.camera.rotation.Up(), eye = view.camera.position;
    const float seenSize = p.size / std::max(Distance(p.position, eye), 0.01f), nearer = std::max(0.3f, 1 - seenSize);
    const Vec3 at = eye + (p.position - eye) * nearer;
    const float turn = p.turn * Radians, half = p.size / 2 * nearer;
    const Vec3 x = (right * std::cos(turn) + up * std::sin(turn)) * half, y = (up * std::cos(turn) - right * std::sin(turn)) * half;

    // 2. The corners of its outline.
    const bool isOval = p.oval != Vec2{}, isCutDown = isOval && seenSize > large;
    for (Vec2 corner : isCutDown ? std::span<const Vec2>(octagon) : square) {
        if (isOval) corner = corner * p.oval;
        const float height = corner.x * std::sin(turn) + corner.y * std::cos(turn);
        corners.push_back({at + x * corner.x + y * corner.y, p.part.Point({(1 + corner.x) / 2, (1 - corner.y) / 2}),
                           p.shines ? colour : Lit(colour, height)});
    }
}

void ParticleBatch::Clear() {
    particles.clear();
    pieces.clear();
}

void ParticleBatch::Add(const Texture& texture, const Particle& particle) {
    particles.push_back({&texture, particle});
}

void ParticleBatch::Strip(const Texture& texture, std::span<const StripPoint> points, const Rect& part) {
    // Neighbouring pieces share the direction at their common point, so they meet without a gap.
    auto along = [&](size_t i) { return points[std::min(i + 1, points.size() - 1)].position - points[i ? i - 1 : 0].position; };
    for (size_t i = 0; i + 1 < points.size(); i++) {
        const float step = part.width / float(points.size() - 1), from = part.x + step * float(i);
        pieces.push_back({&texture, {points[i], points[i + 1]}, {along(i), along(i + 1)}, {from, part.y, step, part.height}});
    }
}

void ParticleBatch::Sort(const View& view, std::vector<Corner>& corners, std::vector<Run>& runs) const {
    constexpr float largest = 0.6f, broadest = 0.06f;  // shares of the picture's height that a particle, and a strip's width, may fill
    const Vec3 eye = view.camera.position, forward = view.camera.rotation.Forward();

    // 1. Sort everything from far to near, and leave out what is behind the camera.
    struct Place {
        float depth;
        uint32_t index;  // of a particle; the pieces' indices follow
    };
    std::vector<Place> order;
    order.reserve(particles.size() + pieces.size());
    for (size_t i = 0; i < particles.size(); i++) order.push_back({Dot(particles[i].particle.position - eye, forward), uint32_t(i)});
    for (size_t i = 0; i < pieces.size(); i++)
        order.push_back(
            {Dot((pieces[i].ends[0].position + pieces[i].ends[1].position) * 0.5f - eye, forward), uint32_t(particles.size() + i)});
    std::erase_if(order, [](const Place& place) { return place.depth < 0; });
    std::ranges::sort(order, [](const Place& a, const Place& b) { return a.depth != b.depth ? a.depth > b.depth : a.index < b.index; });

    // 2. Turn each one to the camera.
    corners.clear();
    runs.clear();
    corners.reserve(order.size() * 4);
    for (const Place& place : order) {
        const bool piece = place.index >= particles.size();
        const Texture* texture = piece ? pieces[place.index - particles.size()].texture : particles[place.index].texture;
        if (runs.empty() || runs.back().texture != texture) runs.push_back({texture, corners.size() / 4, 0});

        if (piece) {
            const Piece& p = pieces[place.index - particles.size()];
            for (int end = 0; end < 2; end++) {
                const StripPoint& point = p.ends[end];
                const Vec3 side = Cross(p.along[end], point.position - eye).Normalised() * (point.width / 2);
                const float u = end ? p.part.Right() : p.part.x;
                const PackedColour colour = ThinnedOut(point.colour, Dot(point.position - eye, forward), point.width, broadest, view);
                const Corner one{point.position - side, {u, p.part.y}, colour}, other{point.position + side, {u, p.part.Top()}, colour};
                corners.push_back(end ? other : one);
                corners.push_back(end ? one : other);
            }
        } else {
            const Particle& particle = particles[place.index].particle;
            AddQuads(particle, ThinnedOut(particle.colour, place.depth, particle.size, largest, view), view, corners);
        }
        runs.back().count = corners.size() / 4 - runs.back().first;
    }
}
