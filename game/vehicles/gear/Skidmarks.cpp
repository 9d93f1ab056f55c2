#include "game/vehicles/gear/Skidmarks.h"

#include <algorithm>
#include <array>
#include <cassert>
#include <utility>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/MeshRenderer.h"

SCENE_CLASS(Skidmarks, Component, skidmarksMaterial, maxMarks, markWidth)

void Skidmarks::WhenWoken() {
    Instance = this;
}

void Skidmarks::BeforeFirstFrame() {
    assert(maxMarks > 0);
    skidmarks.resize(maxMarks);
    vertices.resize(skidmarks.size() * 4);
    triangles.resize(skidmarks.size() * 6);
    marksMesh = Shared<Mesh>::Make("Skidmarks", vertices, triangles);

    auto mr = object.Get<MeshRenderer>();
    if (!mr) mr = object.Add<MeshRenderer>();
    mr->mesh = marksMesh;
    mr->sharedMaterials = {skidmarksMaterial};
    mr->castsShadow = false;
}

int Skidmarks::AddSkidMark(Vec3 position, Vec3 normal, float opacity, int lastIndex) {
    if (opacity < 0 || skidmarks.empty()) return NO_SECTION;
    assert(lastIndex >= NO_SECTION && lastIndex < maxMarks);
    // The distance from section 0 isn't checked. At worst that makes a short quad.
    if (lastIndex > 0 && (position - skidmarks[lastIndex].Pos).LengthSquared() < MIN_SQR_DISTANCE) return lastIndex;

    // 1. The new section, a little above the ground.
    MarkSection& section = skidmarks[markIndex];
    section = {position + normal * GROUND_OFFSET, normal, {}, uint8_t(Clamp01(opacity) * 255), lastIndex};

    // 2. It lies at right angles to the way from the last one. A strip's first section only gets its direction now.
    if (lastIndex != NO_SECTION) {
        MarkSection& last = skidmarks[lastIndex];
        section.Tangent = Cross(section.Pos - last.Pos, normal).Normalised();
        if (last.LastIndex == NO_SECTION) last.Tangent = section.Tangent;
    }

    UpdateSkidmarksMesh();
    return std::exchange(markIndex, (markIndex + 1) % maxMarks);
}

void Skidmarks::UpdateSkidmarksMesh() {
    const MarkSection& section = skidmarks[markIndex];
    if (section.LastIndex == NO_SECTION) return;  // a new strip: the old quad in this place stays until the next round

    const uint32_t first = markIndex * 4;
    const auto writeEdge = [&](uint32_t at, const MarkSection& edge, float along) {
        const Vec3 half = edge.Tangent * (markWidth / 2), Posl = edge.Pos + half, Posr = edge.Pos - half;
        const PackedColour black{0, 0, 0, edge.Intensity};
        vertices[at] = {Posl, edge.Normal, {}, {0, along}, black};
        vertices[at + 1] = {Posr, edge.Normal, {}, {1, along}, black};
    };
    writeEdge(first, skidmarks[section.LastIndex], 0);
    writeEdge(first + 2, section, 1);
    std::ranges::copy(std::array{first, first + 2, first + 1, first + 2, first + 3, first + 1}, triangles.begin() + markIndex * 6);
    meshUpdated = true;
}

void Skidmarks::EachFrameLate() {
    if (std::exchange(meshUpdated, false)) marksMesh->Replace(vertices, triangles);
}
