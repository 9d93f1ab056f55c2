#include "engine/navigation/NavigationSurface.h"

#include "engine/data/SceneClass.h"
#include "engine/navigation/NavigationObstacle.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Physics.h"

SCENE_CLASS(NavigationSurface, Component, radius, height, climb, slope, floor)

void NavigationSurface::WhenEnabled() {
    Instance = this;
}

void NavigationSurface::BeforeFirstFrame() {
    making =
        BackgroundWork<std::unique_ptr<NavigationMesh>>([source = Source()](auto&) { return std::make_unique<NavigationMesh>(source); });
}

NavigationSource NavigationSurface::Source() const {
    NavigationSource source;
    source.vehicle = {radius, height, climb, slope};
    const bool hasFloor = floor.x > 0 && floor.y > 0;
    if (hasFloor) {
        for (const Vec2 corner : {Vec2{-1, -1}, {-1, 1}, {1, 1}, {1, -1}})
            source.points.push_back(object.Position() + Vec3{corner.x * floor.x, 0, corner.y * floor.y} * 0.5f);
        source.triangles = {0, 1, 2, 0, 2, 3};
    }

    const int terrain = Layers::Named("Terrain"), player = Layers::Named("Player");
    for (const auto& collider : Scenes::FindAll<Collider>()) {
        // Take only what stops vehicles and never moves.
        const int layer = collider->object.layer;
        if (!collider->Enabled() || collider->trigger || collider->Body() || !(Layers::Meeting(player) & Layers::Bit(layer))) continue;

        const Pose place = collider->object.World() * Pose{collider->centre};
        const auto shape = collider->Shape(place.scale);
        if (!shape) continue;
        auto surface = shape->Outside();
        for (Vec3& point : surface.points) point = place.position + place.rotation * point;
        if (layer != terrain) {
            source.solids.push_back(std::move(surface.points));
            continue;
        }
        if (hasFloor) continue;
        const int first = int(source.points.size());
        source.points.insert(source.points.end(), surface.points.begin(), surface.points.end());
        for (int corner : surface.triangles) source.triangles.push_back(first + corner);
    }
    return source;
}

NavigationMesh* NavigationSurface::Mesh() {
    if (!mesh && making.Started()) mesh = making.Take();
    return mesh.get();
}

void NavigationSurface::EachFrame() {
    if (!mesh && !making.Done()) return;
    NavigationMesh& ready = *Mesh();
    for (auto* obstacle : NavigationObstacle::all) obstacle->LayOn(ready);
    ready.Update();
}

void NavigationSurface::WhenDestroyed() {
    for (auto* obstacle : NavigationObstacle::all) obstacle->Forget();
}
