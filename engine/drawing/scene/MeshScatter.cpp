#include "engine/drawing/scene/MeshScatter.h"

#include <algorithm>
#include <random>

#include "engine/data/SceneClass.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/scene/StandsOnGround.h"

SCENE_CLASS(MeshScatter, Component, mesh, count, area, clearing, size, heights, tumbled, seed, castsShadow, sharedMaterials)

void MeshScatter::WhenEnabled() {
    SceneRenderer::WhenEnabled();
    std::minstd_rand random{unsigned(seed)};
    random.discard(10);  // similar seeds begin with similar numbers
    auto between = [&](float low, float high) { return low + (high - low) * float(random() % 10000) / 10000; };

    constexpr int most = 5000;  // however many the content asks for
    places.clear();
    for (int i = 0; i < std::min(count, most); i++) {
        const Vec3 at{between(-area.x / 2, area.x / 2), 0, between(-area.y / 2, area.y / 2)};
        const Pose place{at, Quat::Euler(0, between(0, 360), 0), Vec3::One * between(size.x, size.y)};
        if (std::abs(at.x) >= clearing.x / 2 || std::abs(at.z) >= clearing.y / 2) places.push_back(place);
    }

    const auto ground = object.GetAbove<StandsOnGround>();
    const Pose frame = object.World();
    for (Pose& place : places) {
        const Vec3 at = frame.Point(place.position);
        place.position = frame.PointInside({at.x, ground ? ground->HeightAt(at) : at.y + between(heights.x, heights.y), at.z});
        if (tumbled) place.rotation = place.rotation * Quat::Euler(between(0, 360), 0, between(0, 360));
    }
    std::erase_if(places, [&](const Pose& place) {
        const Vec3 at = frame.Point(place.position);
        const bool isOutOfHeights = heights != Vec2{} && (at.y < heights.x || at.y > heights.y);
        return ground && (isOutOfHeights || ground->IsRoad(at, /*margin=*/0.3f));
    });
}

Box MeshScatter::Bounds() {
    const Pose pose = object.World();
    Box bounds{pose.position, pose.position};
    for (const Pose& place : places)
        if (mesh) bounds.Hold(mesh->Bounds().Moved(pose * place));
    return bounds;
}

void MeshScatter::AddTo(DrawList& solids, ParticleBatch&) {
    if (!mesh) return;
    const Pose pose = object.World();
    for (const Pose& place : places) {
        solids.thing = &place;  // each copy turns to glass by itself
        solids.Add(*mesh, FirstMaterial(), pose * place, sortingOrder, castsShadow);
    }
}
