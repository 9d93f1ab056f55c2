#pragma once

#include <memory>

#include "engine/math/Pose.h"
#include "engine/physics/PhysicsShape.h"

class btCollisionObject;
class Collider;
class PhysicsBody;
class PhysicsWorld;

// A shape at a place in the physics world: part of a body, or standing by itself. A trigger stops nothing, it only reports contacts.
class PhysicsCollider {
public:
    struct Settings {
        PhysicsShape::Pointer shape;
        Pose pose;  // relative to its body, or in the world if it has none
        int layer = 0;
        bool trigger = false;
    };

    PhysicsCollider(PhysicsWorld& world, const Settings& settings, PhysicsBody* body = nullptr);
    ~PhysicsCollider();
    PhysicsCollider(const PhysicsCollider&) = delete;

    void MoveTo(const Pose& pose);  // relative to its body, or in the world; the body's mass and centre of mass stay the same
    int Layer() const { return settings.layer; }
    void Layer(int layer);

    bool Trigger() const { return settings.trigger; }
    const PhysicsShape& Shape() const { return *settings.shape; }
    PhysicsBody* Body() const { return body; }
    Pose WorldPose() const;
    Box Bounds() const;

    const int id;
    Collider* component = nullptr;  // the scene's component for this collider

private:
    friend class PhysicsBody;
    friend class PhysicsWorld;

    void Enter();
    void Leave();

    PhysicsWorld& world;
    Settings settings;
    PhysicsBody* body;
    std::unique_ptr<btCollisionShape> shape;
    std::unique_ptr<btCollisionObject> object;  // none for a solid part of a body, because that is in the body's compound shape
};
