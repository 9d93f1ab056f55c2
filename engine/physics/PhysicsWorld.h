#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/math/Pose.h"
#include "engine/objects/Layers.h"

class btBroadphaseInterface;
class btCollisionConfiguration;
class btCollisionDispatcher;
class btConstraintSolver;
class btDiscreteDynamicsWorld;
class btPersistentManifold;
class PhysicsBody;
class PhysicsCollider;

// The nearest thing that a query met.
struct PhysicsHit {
    Vec3 point, normal;
    float distance = 0;
    PhysicsCollider* collider = nullptr;

    explicit operator bool() const { return collider; }
};

// Two things that touch, seen from one of them.
struct PhysicsContact {
    enum class Phase { Begun, Going, Ended };

    Phase phase = Phase::Begun;
    bool trigger = false;   // one of the two is a trigger
    int self = 0;           // a body's id; a collider's if it has none, for a trigger, or if its body has a contact for each part
    int part = 0;           // the collider of `self` that touches
    int other = 0;          // a collider's id. After the end it may be gone
    Vec3 point, normal;     // the deepest point; the normal points to `self`
    Vec3 relativeVelocity;  // of `other` seen from `self`, before the collision changed it
    float gap = 0;          // below 0: how deep they are in each other
};

// Bodies and colliders in one space. Nothing in it calls out: after a step the contacts lie ready to be read.
class PhysicsWorld {
public:
    static constexpr float stepTime = 0.02f;
    static constexpr Vec3 gravity{0, -9.81f, 0};

    PhysicsWorld();
    ~PhysicsWorld();  // after all its bodies and colliders
    PhysicsWorld(const PhysicsWorld&) = delete;

    void Step();
    const std::vector<PhysicsContact>& Contacts() const { return contacts; }
    PhysicsCollider* Collider(int id) const;  // none when it is gone
    void Iterations(int count);               // of the solver; 10 is what vehicles were tuned with

    // Rays and sweeps never report what they start in, and only a capsule meets the back of a surface.
    PhysicsHit Ray(Vec3 from, Vec3 direction, float length, uint32_t layers = Layers::All, bool triggers = true) const;
    PhysicsHit Line(Vec3 from, Vec3 to, uint32_t layers = Layers::All, bool triggers = true) const;
    PhysicsHit SphereSweep(Vec3 from, float radius, Vec3 direction, float length, uint32_t layers = Layers::All,
                           bool triggers = true) const;
    std::vector<PhysicsHit> CapsuleSweep(Vec3 end, Vec3 otherEnd, float radius, Vec3 direction, float length, uint32_t layers = Layers::All,
                                         bool triggers = true) const;  // every collider once
    std::vector<PhysicsCollider*> SphereOverlap(Vec3 centre, float radius, uint32_t layers = Layers::All, bool triggers = true) const;

private:
    friend class PhysicsBody;
    friend class PhysicsCollider;

    void StopAtWalls();
    static void StopAtWall(const btPersistentManifold& manifold);
    void FindContacts();
    void WakeAll();

    std::unique_ptr<btCollisionConfiguration> configuration;
    std::unique_ptr<btCollisionDispatcher> dispatcher;
    std::unique_ptr<btBroadphaseInterface> broadphase;
    std::unique_ptr<btConstraintSolver> solver;
    std::unique_ptr<btDiscreteDynamicsWorld> world;

    int lastId = 0;  // bodies and colliders count together
    std::vector<PhysicsBody*> bodies;
    std::unordered_map<int, PhysicsCollider*> colliders;
    std::vector<PhysicsContact> contacts, earlier;
};
