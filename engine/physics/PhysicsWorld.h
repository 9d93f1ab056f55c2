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

// Something that a query hit.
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
    int self = 0;           // a body's id; a collider's if it has no body, is a trigger, or its body has a contact for each part
    int part = 0;           // id of the touching collider of `self`
    int other = 0;          // a collider's id; that collider may be gone when the contact has ended
    Vec3 point, normal;     // the deepest point; the normal points to `self`
    Vec3 relativeVelocity;  // of `other` relative to `self`, before the collision changed it
    float gap = 0;          // metres; below 0, they overlap by that much
};

// Bodies and colliders in one space. It makes no callbacks: after a step, its contacts can be read.
class PhysicsWorld {
public:
    static constexpr float stepTime = 0.02f;
    static constexpr Vec3 gravity{0, -9.81f, 0};

    PhysicsWorld();
    ~PhysicsWorld();  // destroy its bodies and colliders first
    PhysicsWorld(const PhysicsWorld&) = delete;

    void Step();
    const std::vector<PhysicsContact>& Contacts() const { return contacts; }
    PhysicsCollider* Collider(int id) const;  // none if it is gone
    void Iterations(int count);               // of the solver; vehicles were tuned with 10

    // Rays and sweeps never report what they start in, and only a capsule hits the back of a surface.
    PhysicsHit Ray(Vec3 from, Vec3 direction, float length, uint32_t layers = Layers::All, bool triggers = true) const;
    PhysicsHit Line(Vec3 from, Vec3 to, uint32_t layers = Layers::All, bool triggers = true) const;
    PhysicsHit SphereSweep(Vec3 from, float radius, Vec3 direction, float length, uint32_t layers = Layers::All,
                           bool triggers = true) const;
    std::vector<PhysicsHit> CapsuleSweep(Vec3 end, Vec3 otherEnd, float radius, Vec3 direction, float length, uint32_t layers = Layers::All,
                                         bool triggers = true) const;  // each collider once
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

    int lastId = 0;  // shared by bodies and colliders
    std::vector<PhysicsBody*> bodies;
    std::unordered_map<int, PhysicsCollider*> colliders;
    std::vector<PhysicsContact> contacts, earlier;
};
