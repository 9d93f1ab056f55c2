#pragma once

#include <memory>

#include "engine/math/Pose.h"
#include "engine/physics/PhysicsShape.h"

class btCollisionObject;
class Collider;
class PhysicsBody;
class PhysicsWorld;

// A piece of the world that things meet: part of a body, or standing by itself. A trigger stops nothing and only tells.
class PhysicsCollider {
public:
    struct Settings {
        PhysicsShape::Pointer shape;
        Pose pose;  // in its body's frame, in the world when it has none
        int layer = 0;
        bool trigger = false;
    };

    PhysicsCollider(PhysicsWorld& world, const Settings& settings, PhysicsBody* body = nullptr);
    ~PhysicsCollider();
    PhysicsCollider(const PhysicsCollider&) = delete;

    void MoveTo(const Pose& pose);  // in its body's frame or in the world; the body's mass and centre stay as they are
    int Layer() const { return settings.layer; }
    void Layer(int layer);

    bool Trigger() const { return settings.trigger; }
    const PhysicsShape& Shape() const { return *settings.shape; }
    PhysicsBody* Body() const { return body; }
    Pose WorldPose() const;
    Box Bounds() const;

    const int id;
    Collider* component = nullptr;  // the scene knows the collider by this

private:
    friend class PhysicsBody;
    friend class PhysicsWorld;

    void Enter();
    void Leave();

    PhysicsWorld& world;
    Settings settings;
    PhysicsBody* body;
    std::unique_ptr<btCollisionShape> shape;
    std::unique_ptr<btCollisionObject> object;  // none for a solid part of a body, which is in the body's compound
};
