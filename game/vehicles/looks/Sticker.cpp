#include "game/vehicles/looks/Sticker.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/drawing/chip/Texture.h"
#include "engine/drawing/scene/MeshRenderer.h"

SCENE_CLASS(Sticker, Component, picture)

namespace {
constexpr float lift = 0.008f;        // metres above the armour; less would flicker at a distance
constexpr float leastFacing = 0.35f;  // cosine; on surfaces that turn further away the picture would be smeared

using Polygon = std::vector<Vec3>;

// The part of the polygon that lies inside one edge of the square. That edge is half a unit from the centre in the direction `outward`.
Polygon Clipped(const Polygon& polygon, Vec3 outward) {
    Polygon kept;
    for (size_t i = 0; i < polygon.size(); i++) {
        const Vec3 from = polygon[i], to = polygon[(i + 1) % polygon.size()];
        const float fromBeyond = Dot(from, outward) - 0.5f, toBeyond = Dot(to, outward) - 0.5f;
        if (fromBeyond <= 0) kept.push_back(from);
        if (fromBeyond * toBeyond < 0) kept.push_back(from + (to - from) * (fromBeyond / (fromBeyond - toBeyond)));
    }
    return kept;
}

// `pose` is the surface's pose relative to the square.
Shared<Mesh> Project(const Mesh& surface, const Pose& pose) {
    std::vector<Mesh::Vertex> vertices;
    std::vector<uint32_t> indices;
    const auto& corners = surface.Indices();
    for (size_t i = 0; i + 2 < corners.size(); i += 3) {
        // 1. Skip triangles that don't face outwards on their own side of the vehicle.
        const Mesh::Vertex& first = surface.Vertices()[corners[i]];
        const Vec3 normal = pose.Direction(first.normal);
        const float side = pose.Point(first.position).x < 0 ? -1 : 1;
        if (normal.x * side < leastFacing) continue;

        // 2. Clip the triangle to the square.
        Polygon polygon;
        for (size_t corner = i; corner < i + 3; corner++)
            polygon.push_back(pose.Point(surface.Vertices()[corners[corner]].position + first.normal * lift));
        for (const Vec3 outward : {Vec3::Up, -Vec3::Up, Vec3::Forward, -Vec3::Forward}) polygon = Clipped(polygon, outward);

        // 3. Map the picture so that it isn't mirrored on either side. Alpha 0 keeps the vehicle's camouflage from colouring it.
        const auto base = uint32_t(vertices.size());
        for (const Vec3 point : polygon)
            vertices.push_back(
                {.position = point, .normal = normal, .texel = {0.5f + point.z * side, 0.5f - point.y}, .colour = {255, 255, 255, 0}});
        for (uint32_t corner = 2; corner < polygon.size(); corner++)
            indices.insert(indices.end(), {base, base + corner - 1, base + corner});
    }
    return indices.empty() ? Shared<Mesh>() : Shared<Mesh>::Make("sticker", std::move(vertices), std::move(indices));
}

// Null if there is nothing to paint.
Shared<Mesh> PaintedFrom(const SceneObject& place) {
    const auto surface = place.GetAbove<MeshRenderer>();
    return surface && surface->mesh ? Project(*surface->mesh, surface->object.World().Inside(place.World())) : Shared<Mesh>();
}
}

bool Sticker::PaintsBothFlanksFrom(const SceneObject& place) {
    const auto painted = PaintedFrom(place);
    if (!painted) return false;
    const auto [least, most] = std::ranges::minmax(painted->Vertices(), {}, [](const Mesh::Vertex& vertex) { return vertex.normal.x; });
    return least.normal.x < 0 && most.normal.x > 0;
}

void Sticker::WhenWoken() {
    const auto painted = PaintedFrom(object);
    if (!painted || !picture) return;

    const auto paint = Shared<Material>::Make(Shader::Load("Lit"), picture->name);  // battles share materials of the same name
    paint->Texture("_MainTex", picture);
    paint->Float("_Cutoff", 0.5f);

    const auto renderer = object.Add<MeshRenderer>();
    renderer->mesh = painted;
    renderer->sharedMaterials = {paint};
    renderer->castsShadow = false;
}
