#include "engine/physics/PhysicsWorld.h"

#include <BulletCollision/CollisionDispatch/btCompoundCompoundCollisionAlgorithm.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>

#include <algorithm>
#include <cassert>
#include <tuple>

#include "engine/physics/Bullet.h"
#include "engine/physics/PhysicsBody.h"
#include "engine/physics/PhysicsCollider.h"

namespace {
// None for a collider that stands by itself.
PhysicsBody* BodyOf(const btCollisionObject& object) {
    return static_cast<PhysicsBody*>(object.getUserPointer());
}

PhysicsCollider* ColliderOf(const btCollisionShape& shape) {
    return static_cast<PhysicsCollider*>(shape.getUserPointer());
}

const btCollisionShape& PartOf(const btCollisionObject& object, int part) {
    const auto* shape = object.getCollisionShape();
    return shape->isCompound() ? *static_cast<const btCompoundShape*>(shape)->getChildShape(part) : *shape;
}

bool IsVehicle(const btCollisionObject& object) {
    return BodyOf(object) && BodyOf(object)->CurrentSettings().vehicle;
}

// Also true while a kinematic body passes through others; see PhysicsBody::ApplyDrive.
bool IsTrigger(const btCollisionObject& a, const btCollisionObject& b) {
    return !a.hasContactResponse() || !b.hasContactResponse();
}

// Solid things meet only if the step can move one of them. A trigger meets whatever comes into it, but not its own body.
bool MayMeet(const btCollisionObject& a, const btCollisionObject& b) {
    if (IsTrigger(a, b)) return BodyOf(a) != BodyOf(b);
    return !a.isStaticOrKinematicObject() || !b.isStaticOrKinematicObject();
}

void MeetPair(btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info) {
    const auto* a = static_cast<btCollisionObject*>(pair.m_pProxy0->m_clientObject);
    const auto* b = static_cast<btCollisionObject*>(pair.m_pProxy1->m_clientObject);
    if (MayMeet(*a, *b)) btCollisionDispatcher::defaultNearCallback(pair, dispatcher, info);
}

// When two bodies touch, the layer of each part decides what it meets.
bool MayPartsMeet(const btCollisionShape* a, const btCollisionShape* b) {
    if (!ColliderOf(*a) || !ColliderOf(*b)) return true;  // a query's sphere, or a whole body whose parts come next
    return Layers::Meeting(ColliderOf(*a)->Layer()) & Layers::Bit(ColliderOf(*b)->Layer());
}

// Whether a vehicle whose underside touches another one's top stands on it. A vehicle that another device moves never does, because it
// would press the lower one into the ground.
bool StandsOnIt(const btCollisionObject& one, const btCollisionObject& below) {
    constexpr double lowest = 0.6;  // metres from centre to centre; with less, the vehicles overlap
    return !one.isKinematicObject() && one.getWorldTransform().getOrigin().y() > below.getWorldTransform().getOrigin().y() + lowest;
}

constexpr double upright = 0.3;  // the most that the normal of a wall or a tree trunk points up or down

// The library calls this for each new contact point. Unchanged, these points would tip vehicles over, and throw them off their course at
// every edge between two triangles of the ground.
bool LevelContact(btManifoldPoint& point, const btCollisionObjectWrapper* a, int, int, const btCollisionObjectWrapper* b, int, int) {
    const btCollisionObject &A = *a->getCollisionObject(), &B = *b->getCollisionObject();
    btVector3 normal = point.m_normalWorldOnB, at = point.m_positionWorldOnB;

    if (b->getCollisionShape()->getShapeType() == TRIANGLE_SHAPE_PROXYTYPE) {
        // On the ground, which is always `b`, use the normal of the face instead of that of the edge that was hit first.
        btVector3 face;
        static_cast<const btTriangleShape*>(b->getCollisionShape())->calcNormal(face);
        face = B.getWorldTransform().getBasis() * face;
        // Leave the point as it is if the face was hit from the side or from below, or if a vehicle drives over the rim of a wall.
        const bool isRim = face.y() < upright && normal.y() > 0.7;
        if (isRim || face.dot(normal) <= 0.1) return true;
        normal = face;
        at = point.m_positionWorldOnA - normal * point.m_distance1;
    } else if (IsVehicle(A) && IsVehicle(B) && std::abs(normal.y()) < 0.9) {
        // Two vehicles push each other horizontally, at the height of their centres of mass.
        normal.setY(0);
        normal.normalize();
        at.setY((A.getWorldTransform().getOrigin().y() + B.getWorldTransform().getOrigin().y()) / 2);
    } else if (IsVehicle(A) && IsVehicle(B) && !StandsOnIt(A, B) && !StandsOnIt(B, A)) {
        // One vehicle is above the other without standing on it. Either they overlap, or another device moves the upper one, which can't
        // give way and would press the lower one through the ground. So the contact is made too soft to push.
        point.m_contactPointFlags |= BT_CONTACT_FLAG_HAS_CONTACT_CFM;
        point.m_contactCFM = 1e9;
        return true;
    } else if (IsVehicle(A) != IsVehicle(B) && (IsVehicle(A) ? normal : -normal).y() < upright &&
               std::hypot(normal.x(), normal.z()) > 0.1) {
        // Walls and tree trunks push horizontally, too. Otherwise they would lift the front of a vehicle that comes up a bank, until it
        // climbs the wall. A sloping rail or roof above a vehicle also pushes horizontally: if it pressed the vehicle to the ground, the
        // vehicle would never get out.
        if (std::abs(normal.y()) < upright) point.m_combinedFriction = 0;  // or two walls would hold a vehicle that turned between them
        normal.setY(0);
        normal.normalize();
        at.setY((IsVehicle(A) ? A : B).getWorldTransform().getOrigin().y());
    } else
        return true;

    point.m_normalWorldOnB = normal;
    point.m_positionWorldOnB = at;
    point.m_positionWorldOnA = at + normal * point.m_distance1;
    point.m_localPointA = A.getWorldTransform().invXform(point.m_positionWorldOnA);
    point.m_localPointB = B.getWorldTransform().invXform(at);
    return true;
}
}

PhysicsWorld::PhysicsWorld()
    : configuration(new btDefaultCollisionConfiguration),
      dispatcher(new btCollisionDispatcher(configuration.get())),
      broadphase(new btDbvtBroadphase),
      solver(new btSequentialImpulseConstraintSolver),
      world(new btDiscreteDynamicsWorld(dispatcher.get(), broadphase.get(), solver.get(), configuration.get())) {
    dispatcher->setNearCallback(&MeetPair);
    gCompoundChildShapePairCallback = &MayPartsMeet;
    gCompoundCompoundChildShapePairCallback = &MayPartsMeet;
    gContactAddedCallback = &LevelContact;

    world->setGravity(ToBullet(gravity));
    world->setForceUpdateAllAabbs(false);
    auto& info = world->getSolverInfo();
    info.m_numIterations = 10;
    info.m_splitImpulse = true;
    info.m_solverMode |= SOLVER_USE_2_FRICTION_DIRECTIONS;
}

PhysicsWorld::~PhysicsWorld() {
    assert(bodies.empty() && colliders.empty());
}

PhysicsCollider* PhysicsWorld::Collider(int id) const {
    const auto found = colliders.find(id);
    return found == colliders.end() ? nullptr : found->second;
}

void PhysicsWorld::Iterations(int count) {
    assert(count > 0);
    world->getSolverInfo().m_numIterations = count;
}

void PhysicsWorld::WakeAll() {
    for (auto* body : bodies) body->rigid->activate();
}

void PhysicsWorld::Step() {
    for (auto* body : bodies) body->BeforeStep();
    StopAtWalls();
    world->stepSimulation(stepTime, /*maxSubSteps=*/0);  // a single step of exactly this length
    for (auto* body : bodies) body->AfterStep();
    FindContacts();
}

// A vehicle's velocity is set anew before each step, even against a wall, which it would then climb. So the part of the velocity that
// points into an obstacle is removed first. In a corner, the way out of one wall may lead into the other, so this is repeated a few times.
void PhysicsWorld::StopAtWalls() {
    for (int round = 0; round < 4; ++round)
        for (int i = 0; i < dispatcher->getNumManifolds(); ++i) StopAtWall(*dispatcher->getManifoldByIndexInternal(i));
}

void PhysicsWorld::StopAtWall(const btPersistentManifold& manifold) {
    if (IsTrigger(*manifold.getBody0(), *manifold.getBody1())) return;
    for (const auto* side : {manifold.getBody0(), manifold.getBody1()}) {
        if (!IsVehicle(*side) || side->isStaticOrKinematicObject()) continue;
        auto& rigid = *BodyOf(*side)->rigid;
        const btVector3 up = rigid.getWorldTransform().getBasis().getColumn(1);
        btVector3 velocity = rigid.getLinearVelocity();

        for (int i = 0; i < manifold.getNumContacts(); ++i) {
            const auto& point = manifold.getContactPoint(i);
            if (point.getDistance() > 0.05) continue;  // metres; they don't touch yet
            const btVector3 normal = side == manifold.getBody0() ? point.m_normalWorldOnB : -point.m_normalWorldOnB;
            const bool isUpright = std::abs(normal.y()) < upright && up.y() > 0.5;  // a wall even for a vehicle that comes up a bank
            if (std::abs(normal.dot(up)) >= 0.5 && !isUpright) continue;            // the vehicle stands on it
            const btVector3 away = (normal - up * normal.dot(up)).normalized();
            if (velocity.dot(away) < 0) velocity -= away * velocity.dot(away);
        }
        rigid.setLinearVelocity(velocity);
    }
}

// Compares the current contacts with those of the last step, so that every contact that begins also ends, whatever happened in between.
void PhysicsWorld::FindContacts() {
    constexpr float largestGap = 0.04f;  // metres; something at rest on the ground may hover by this much from step to step
    using Phase = PhysicsContact::Phase;
    const auto key = [](const PhysicsContact& c) { return std::tuple(c.self, c.other); };

    // 1. Collect all points that are near enough, once from each side.
    std::swap(contacts, earlier);
    contacts.clear();
    for (int i = 0; i < dispatcher->getNumManifolds(); ++i) {
        const auto& manifold = *dispatcher->getManifoldByIndexInternal(i);
        const btCollisionObject &a = *manifold.getBody0(), &b = *manifold.getBody1();
        if (!MayMeet(a, b)) continue;
        const bool trigger = IsTrigger(a, b);
        const auto add = [&](PhysicsCollider* self, PhysicsCollider* other, const btVector3& point, const btVector3& normal, double gap) {
            const Vec3 own = self->body ? self->body->velocityBeforeStep : Vec3{};
            const Vec3 others = other->body ? other->body->velocityBeforeStep : Vec3{};
            const bool asOne = self->body && !trigger && !self->body->CurrentSettings().contactForEachPart;
            contacts.push_back({Phase::Begun, trigger, asOne ? self->body->id : self->id, self->id, other->id, FromBullet(point),
                                FromBullet(normal), others - own, float(gap)});
        };
        for (int j = 0; j < manifold.getNumContacts(); ++j) {
            const auto& point = manifold.getContactPoint(j);
            if (point.getDistance() > largestGap) continue;
            auto *colliderA = ColliderOf(PartOf(a, point.m_index0)), *colliderB = ColliderOf(PartOf(b, point.m_index1));
            add(colliderA, colliderB, point.m_positionWorldOnB, point.m_normalWorldOnB, point.getDistance());
            add(colliderB, colliderA, point.m_positionWorldOnA, -point.m_normalWorldOnB, point.getDistance());
        }
    }

    // 2. Keep one contact for each pair: its deepest point.
    std::ranges::sort(contacts, {}, [&](const PhysicsContact& c) { return std::tuple(c.self, c.other, c.gap); });
    const auto doubles = std::ranges::unique(contacts, {}, key);
    contacts.erase(doubles.begin(), doubles.end());

    // 3. Go through both sorted lists. A contact in both goes on; one that is missing now has ended.
    const size_t touching = contacts.size();
    size_t next = 0;
    for (const auto& old : earlier) {
        if (old.phase == Phase::Ended) continue;
        while (next < touching && key(contacts[next]) < key(old)) ++next;
        if (next < touching && key(contacts[next]) == key(old)) {
            contacts[next].phase = Phase::Going;
        } else {
            contacts.push_back(old);
            contacts.back().phase = Phase::Ended;
        }
    }
}
