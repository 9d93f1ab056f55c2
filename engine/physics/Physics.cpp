/*
 * Answers rays, sweeps and overlap tests, and passes steps on to PhysicsScene. A query first calls
 * UpToDate, so that it meets moving colliders where they are now and not where the last step left
 * them. It then runs in the PhysicsWorld, whose results are turned back into the scene's
 * colliders.
 */
#include "engine/physics/Physics.h"

#include <cassert>

#include "engine/base/MainThread.h"
#include "engine/physics/PhysicsCollider.h"
#include "engine/physics/PhysicsScene.h"

namespace {
const PhysicsWorld& UpToDate(uint32_t layers) {
    // Even a query can change the physics world through the update below, so it is bound to the
    // main thread like a step.
    assert(IsMainThread());
    PhysicsScene::UpdateMoving(layers);
    return PhysicsScene::World();
}

Physics::Hit Found(const PhysicsHit& hit) {
    // A miss becomes a default Hit, before `hit.collider` is dereferenced.
    if (!hit) return {};
    return {hit.point, hit.normal, hit.distance, hit.collider->component};
}
}

void Physics::Step() {
    assert(IsMainThread());
    PhysicsScene::Step();
}

PhysicsWorld& Physics::World() {
    return PhysicsScene::World();
}

// Gives the body's object even if the collider sits on an object further below. It dereferences
// `collider`, so call it only after a hit.
Ref<SceneObject> Physics::Hit::Object() const {
    const auto body = collider->Body();
    return body ? &body->object : &collider->object;
}

Physics::Hit Physics::Ray(Vec3 from, Vec3 direction, float length, uint32_t layers, Triggers triggers) {
    return Found(UpToDate(layers).Ray(from, direction, length, layers, triggers == Triggers::Included));
}

Physics::Hit Physics::Line(Vec3 from, Vec3 to, uint32_t layers, Triggers triggers) {
    return Found(UpToDate(layers).Line(from, to, layers, triggers == Triggers::Included));
}

Physics::Hit Physics::SphereSweep(Vec3 from, float radius, Vec3 direction, float length, uint32_t layers, Triggers triggers) {
    return Found(UpToDate(layers).SphereSweep(from, radius, direction, length, layers, triggers == Triggers::Included));
}

std::vector<Physics::Hit> Physics::CapsuleSweep(Vec3 end, Vec3 otherEnd, float radius, Vec3 direction, float length, uint32_t layers,
                                                Triggers triggers) {
    std::vector<Hit> hits;
    for (const auto& hit : UpToDate(layers).CapsuleSweep(end, otherEnd, radius, direction, length, layers, triggers == Triggers::Included))
        hits.push_back(Found(hit));
    return hits;
}

// Lists colliders, not bodies: a body with three colliders in the sphere can appear three times.
std::vector<Ref<Collider>> Physics::InSphere(Vec3 centre, float radius, uint32_t layers, Triggers triggers) {
    std::vector<Ref<Collider>> found;
    for (auto* part : UpToDate(layers).SphereOverlap(centre, radius, layers, triggers == Triggers::Included))
        found.push_back(part->component);
    return found;
}
