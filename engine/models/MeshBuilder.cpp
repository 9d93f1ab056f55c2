#include "engine/models/MeshBuilder.h"

#include <algorithm>
#include <cassert>
#include <unordered_map>

#include "engine/math/Maths.h"

// Metres after which a texture repeats: the camouflage, and on a belt the belt's own.
static constexpr float textureLength = 5;

static Shapes::Shape Placed(Shapes::Shape shape, const Pose& pose) {
    for (auto& polygon : shape)
        for (Vec3& corner : polygon) corner = pose.Point(corner);
    return shape;
}

void MeshBuilder::Add(const Shapes::Shape& shape, const Pose& pose, const Finish& finish) {
    flush.BeginPart();
    AddPart(Placed(shape, pose), finish);
}

void MeshBuilder::AddMirrored(const Shapes::Shape& shape, const Pose& pose, const Finish& finish) {
    Shapes::Shape mirrored = Placed(shape, pose);
    for (auto& polygon : mirrored) {
        for (Vec3& corner : polygon) corner.x = -corner.x;
        std::ranges::reverse(polygon);
    }
    flush.BeginPart();
    AddPart(mirrored, finish);
}

// Projects a texture along the axis that the surface faces most.
static Vec2 Planar(Vec3 point, Vec3 normal) {
    const float x = std::abs(normal.x), y = std::abs(normal.y), z = std::abs(normal.z);
    const Vec2 flat = y >= x && y >= z ? Vec2{point.x, point.z} : x >= z ? Vec2{point.z, point.y} : Vec2{point.x, point.y};
    return flat / textureLength;
}

// Stores the square root of linear light, so that a byte is precise enough for dark colours, too.
static PackedColour Packed(Colour colour, float light, float camouflage) {
    auto kept = [&](float c) { return std::sqrt(std::pow(c, 2.2f) * light); };
    return PackedColour::From({kept(colour.r), kept(colour.g), kept(colour.b), camouflage});
}

void MeshBuilder::AddShaded(const Shapes::Polygon& polygon, std::span<const Colour> colours) {
    std::vector<PackedColour> kept;
    for (Colour colour : colours) kept.push_back(Packed(colour, 1, 0));
    if (const Vec3 normal = Shapes::Normal(polygon); normal != Vec3{}) AddPolygon(polygon, normal, /*outlined=*/false, kept);
}

void MeshBuilder::AddPart(const Shapes::Shape& placed, const Finish& finish) {
    Box bounds;
    for (const auto& polygon : placed)
        for (Vec3 corner : polygon) bounds.Hold(corner);

    uint32_t noise = uint32_t(vertices.size()) * 2654435761u + 1;  // differs from part to part, but not from run to run
    std::vector<PackedColour> colours;
    for (const auto& polygon : placed) {
        const Vec3 normal = Shapes::Normal(polygon);
        if (normal == Vec3{}) continue;  // polygons at a tip have no area

        noise = noise * 1664525u + 1013904223u;
        const float brightness = 1 + finish.variation * (float(noise >> 16) / 32768 - 1);
        colours.clear();
        for (Vec3 corner : polygon) {
            const float height = InverseLerp(bounds.min.y, bounds.max.y, corner.y),
                        light = brightness * Lerp(finish.lightAtFoot, 1.f, height);
            // Camouflage and opacity share the vertex's alpha, because no material uses both.
            colours.push_back(Packed(finish.colour, light, finish.camouflage + Lerp(finish.opacity.x, finish.opacity.y, height)));
        }
        flush.Add(vertices.size(), polygon.size());
        AddPolygon(polygon, normal, finish.outlined, colours);
    }
}

void MeshBuilder::AddPolygon(const Shapes::Polygon& polygon, Vec3 normal, bool outlined, std::span<const PackedColour> colours) {
    assert(colours.size() == polygon.size());
    const auto first = uint32_t(vertices.size());
    for (size_t i = 0; i < polygon.size(); i++) {
        const Vec3 outward = outlined ? normal : Vec3{};  // Build blends it with the neighbours'
        vertices.push_back({polygon[i], normal, outward, Planar(polygon[i], normal), colours[i]});
    }
    for (uint32_t i = 2; i < polygon.size(); i++) indices.insert(indices.end(), {first, first + i - 1, first + i});
}

// An octagon around the picture "smoke", which the shader turns to the camera. Each normal is the way from the centre to its corner.
void MeshBuilder::AddPuff(Vec3 size, Vec3 middle, const Finish& finish) {
    constexpr int sides = 8;
    const auto first = uint32_t(vertices.size());
    const float turn = float(first) * 0.3f;  // so that puffs don't all look the same
    for (int i = 0; i < sides; i++) {
        const float angle = (float(i) + 0.5f) * 2 * Pi / sides, reach = 1 / std::cos(Pi / sides);  // so that a circle fits inside
        const auto corner = [&](float at) { return Vec2{std::cos(at), std::sin(at)} * reach; };
        const Vec2 out = corner(angle), texel = corner(angle + turn);
        // The shader draws the puff flat. The corners alternate in depth only so that the mesh's bounds are as deep as the puff.
        const Vec3 way{out.x * size.x / 2, out.y * size.y / 2, (i % 2 ? size.z : -size.z) / 2};
        vertices.push_back({middle + way,
                            way,
                            {},
                            {(1 + texel.x) / 2, (1 + texel.y) / 2},
                            Packed(finish.colour, Lerp(finish.lightAtFoot, 1.f, (1 + out.y) / 2), 0)});
    }
    for (uint32_t i = 2; i < sides; i++) indices.insert(indices.end(), {first, first + i - 1, first + i});
}

void MeshBuilder::AddBelt(std::span<const Vec2> profile, float width, float thickness, const Finish& finish) {
    // A corner's place on the outside (depth 0) or inside of the belt.
    const auto corner = [&](size_t i, float x, float depth) {
        const auto at = [&](size_t n) { return Vec3{x, profile[n % profile.size()].y, profile[n % profile.size()].x}; };
        const Vec3 ahead = ((at(i + 1) - at(i)).Normalised() + (at(i) - at(i + profile.size() - 1)).Normalised()).Normalised();
        return at(i) + Vec3{0, ahead.z, -ahead.y} * depth;
    };
    // The cross-section of the belt: x and depth of its four edges.
    const Vec2 section[] = {{-width / 2, 0}, {width / 2, 0}, {width / 2, thickness}, {-width / 2, thickness}};

    flush.BeginPart();
    float run = 0;
    for (size_t i = 0; i < profile.size(); i++) {
        const float length = Distance(corner(i, 0, 0), corner(i + 1, 0, 0));
        for (size_t side = 0; side < std::size(section); side++) {
            const Vec2 a = section[side], b = section[(side + 1) % std::size(section)];
            const size_t first = vertices.size();
            AddPart({{corner(i, a.x, a.y), corner(i, b.x, b.y), corner(i + 1, b.x, b.y), corner(i + 1, a.x, a.y)}}, finish);
            for (size_t v = first; v < vertices.size(); v++)  // the first two lie at point i, the others at the next
                vertices[v].texel = {vertices[v].position.x / width + 0.5f, (v - first < 2 ? run : run + length) / textureLength};
        }
        run += length;
    }
}

Shared<Mesh> MeshBuilder::Build(std::string name) {
    // Corners at the same point get a common outward direction. The outline grows along it, and would tear open if they differed.
    struct Hash {
        size_t operator()(Vec3 p) const {
            auto rounded = [](float v) { return size_t(int64_t(std::lround(v * 1000))); };
            return rounded(p.x) * 73856093u ^ rounded(p.y) * 19349663u ^ rounded(p.z) * 83492791u;
        }
    };
    struct Same {
        bool operator()(Vec3 a, Vec3 b) const { return (a - b).LengthSquared() < 1e-8f; }
    };
    std::unordered_map<Vec3, Vec3, Hash, Same> outward;
    for (const auto& vertex : vertices)
        if (vertex.outward != Vec3{}) outward[vertex.position] += vertex.outward;
    for (auto& vertex : vertices)
        if (vertex.outward != Vec3{}) vertex.outward = outward[vertex.position].Normalised();

    flush.Raise(vertices);
    auto mesh = Shared<Mesh>::Make(std::move(name), std::move(vertices), std::move(indices));
    *this = {};
    return mesh;
}
