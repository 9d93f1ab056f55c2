#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>

#include <algorithm>

#include "engine/physics/Bullet.h"
#include "engine/physics/PhysicsBody.h"
#include "engine/physics/PhysicsCollider.h"
#include "engine/physics/PhysicsWorld.h"

namespace {
constexpr float longest = 1e5f;  // metres, for queries of infinite length, because the library needs a number

// A body has one proxy, in the layers of all its parts, so the part that was hit is checked again.
struct Filter {
    uint32_t layers;
    bool triggers;

    bool Wants(const btBroadphaseProxy& proxy) const { return uint32_t(proxy.m_collisionFilterGroup) & layers; }
    bool Wants(const PhysicsCollider& collider) const {
        return (Layers::Bit(collider.Layer()) & layers) && (triggers || !collider.Trigger());
    }
};

// The library names the object that was hit. If that has several parts, the part's number stands in for a triangle's.
PhysicsCollider& ColliderOf(const btCollisionObject& object, const btCollisionWorld::LocalShapeInfo* info) {
    const auto* shape = object.getCollisionShape();
    if (shape->isCompound()) shape = static_cast<const btCompoundShape*>(shape)->getChildShape(info->m_triangleIndex);
    return *static_cast<PhysicsCollider*>(shape->getUserPointer());
}

struct RayResult : btCollisionWorld::RayResultCallback {
    explicit RayResult(Filter filter) : filter(filter) { m_flags = btTriangleRaycastCallback::kF_FilterBackfaces; }

    bool needsCollision(btBroadphaseProxy* proxy) const override { return filter.Wants(*proxy); }
    btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool inWorld) override {
        auto& hit = ColliderOf(*result.m_collisionObject, result.m_localShapeInfo);
        if (!filter.Wants(hit)) return m_closestHitFraction;
        collider = &hit;
        m_collisionObject = result.m_collisionObject;
        normal = inWorld ? result.m_hitNormalLocal : m_collisionObject->getWorldTransform().getBasis() * result.m_hitNormalLocal;
        return m_closestHitFraction = result.m_hitFraction;
    }

    Filter filter;
    PhysicsCollider* collider = nullptr;
    btVector3 normal;
};

struct SweepResult : btCollisionWorld::ConvexResultCallback {
    SweepResult(Filter filter, btVector3 from, btVector3 direction, float radius, std::vector<PhysicsCollider*>& startedIn)
        : filter(filter), from(from), direction(direction), radius(radius), startedIn(startedIn) {}

    bool needsCollision(btBroadphaseProxy* proxy) const override { return filter.Wants(*proxy); }
    btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool inWorld) override {
        auto& hit = ColliderOf(*result.m_hitCollisionObject, result.m_localShapeInfo);
        if (!filter.Wants(hit) || std::ranges::find(startedIn, &hit) != startedIn.end()) return m_closestHitFraction;
        const auto& basis = result.m_hitCollisionObject->getWorldTransform().getBasis();
        const btVector3 out = inWorld ? result.m_hitNormalLocal : basis * result.m_hitNormalLocal;

        if (result.m_hitCollisionObject->getCollisionShape()->isConcave()) {
            const Vec3 face = hit.Shape().FaceNormal(result.m_localShapeInfo->m_triangleIndex);
            if ((basis * ToBullet(face)).dot(direction) > 0) return m_closestHitFraction;  // its back
        }

        // A collider that is hit at the start either touches the sphere, and stops it, or the sphere starts more than 2 mm inside it.
        if (result.m_hitFraction <= 0 && out.dot(from - result.m_hitPointLocal) - radius < -0.002) {
            startedIn.push_back(&hit);
            if (collider == &hit) hidOthers = true;
            return m_closestHitFraction;
        }
        collider = &hit;
        point = result.m_hitPointLocal;
        normal = out;
        return m_closestHitFraction = result.m_hitFraction;
    }

    Filter filter;
    btVector3 from, direction;
    float radius;
    std::vector<PhysicsCollider*>& startedIn;
    bool hidOthers = false;  // one of `startedIn` counted as the nearest at first, so others behind it weren't checked
    PhysicsCollider* collider = nullptr;
    btVector3 point, normal;
};

// The first hit on each collider on the way, except for those that are touched at the start.
struct AllOnTheWay : btCollisionWorld::ConvexResultCallback {
    AllOnTheWay(Filter filter, float length) : filter(filter), length(length) {}

    bool needsCollision(btBroadphaseProxy* proxy) const override { return filter.Wants(*proxy); }
    btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool) override {
        auto& collider = ColliderOf(*result.m_hitCollisionObject, result.m_localShapeInfo);
        if (!filter.Wants(collider) || result.m_hitFraction <= 0) return 1;
        const PhysicsHit hit{FromBullet(result.m_hitPointLocal), FromBullet(result.m_hitNormalLocal), float(length * result.m_hitFraction),
                             &collider};
        const auto same = std::ranges::find(hits, &collider, &PhysicsHit::collider);
        if (same == hits.end())
            hits.push_back(hit);
        else if (hit.distance < same->distance)
            *same = hit;
        return 1;  // keep sweeping to the end
    }

    Filter filter;
    float length;
    std::vector<PhysicsHit> hits;
};

struct OverlapResult : btCollisionWorld::ContactResultCallback {
    OverlapResult(Filter filter, const btCollisionObject* sphere) : filter(filter), sphere(sphere) {}

    bool needsCollision(btBroadphaseProxy* proxy) const override { return filter.Wants(*proxy); }
    btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper* a, int, int partA, const btCollisionObjectWrapper* b,
                             int, int partB) override {
        if (point.getDistance() > 0) return 0;
        const bool first = a->getCollisionObject() != sphere;
        const btCollisionWorld::LocalShapeInfo part{-1, first ? partA : partB};
        auto& hit = ColliderOf(*(first ? a : b)->getCollisionObject(), &part);
        if (filter.Wants(hit) && std::ranges::find(found, &hit) == found.end()) found.push_back(&hit);
        return 0;
    }

    Filter filter;
    const btCollisionObject* sphere;
    std::vector<PhysicsCollider*> found;
};
}

PhysicsHit PhysicsWorld::Ray(Vec3 from, Vec3 direction, float length, uint32_t layers, bool triggers) const {
    const btVector3 start = ToBullet(from), way = ToBullet(direction.Normalised() * std::min(length, longest));
    if (!(way.length2() > 0)) return {};  // also catches NaN
    RayResult result({layers, triggers});
    world->rayTest(start, start + way, result);
    if (!result.collider) return {};
    const double share = result.m_closestHitFraction;
    return {FromBullet(start + way * share), FromBullet(result.normal), float(way.length() * share), result.collider};
}

PhysicsHit PhysicsWorld::Line(Vec3 from, Vec3 to, uint32_t layers, bool triggers) const {
    return Ray(from, to - from, Distance(from, to), layers, triggers);
}

PhysicsHit PhysicsWorld::SphereSweep(Vec3 from, float radius, Vec3 direction, float length, uint32_t layers, bool triggers) const {
    const btVector3 start = ToBullet(from), ahead = ToBullet(direction.Normalised()), way = ahead * std::min(length, longest);
    if (!(way.length2() > 0)) return {};
    const btSphereShape sphere(radius);
    const btTransform still(btQuaternion::getIdentity(), start), moved(btQuaternion::getIdentity(), start + way);

    // Only the sweep itself tells in which colliders the sphere starts. If one of them hid others, sweep again without it.
    std::vector<PhysicsCollider*> startedIn;
    while (true) {
        SweepResult result({layers, triggers}, start, ahead, radius, startedIn);
        world->convexSweepTest(&sphere, still, moved, result);
        if (result.hidOthers) continue;
        if (!result.collider) return {};
        return {FromBullet(result.point), FromBullet(result.normal), float(way.length() * result.m_closestHitFraction), result.collider};
    }
}

std::vector<PhysicsHit> PhysicsWorld::CapsuleSweep(Vec3 end, Vec3 otherEnd, float radius, Vec3 direction, float length, uint32_t layers,
                                                   bool triggers) const {
    const Vec3 middle = (end + otherEnd) / 2;
    const btVector3 ends[] = {ToBullet(end - middle), ToBullet(otherEnd - middle)};
    const btScalar radii[] = {radius, radius};
    const btMultiSphereShape capsule(ends, radii, 2);
    length = std::min(length, longest);
    AllOnTheWay result({layers, triggers}, length);
    const Vec3 way = direction.Normalised() * length;
    if (way.LengthSquared() > 0) world->convexSweepTest(&capsule, ToBullet(Pose{middle}), ToBullet(Pose{middle + way}), result);
    return std::move(result.hits);
}

std::vector<PhysicsCollider*> PhysicsWorld::SphereOverlap(Vec3 centre, float radius, uint32_t layers, bool triggers) const {
    btSphereShape shape(radius);
    btCollisionObject sphere;
    sphere.setCollisionShape(&shape);
    sphere.setWorldTransform(ToBullet(Pose{centre}));
    OverlapResult result({layers, triggers}, &sphere);
    world->contactTest(&sphere, result);
    return std::move(result.found);
}
