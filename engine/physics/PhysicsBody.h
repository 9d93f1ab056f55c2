#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/math/Pose.h"

class btCompoundShape;
class btRigidBody;
class PhysicsCollider;
class PhysicsWorld;
class RigidBody;

// Something that moves as one piece, in the shape of its colliders. The world moves a dynamic body. A kinematic one stands where it is put
// and pushes what is in its way; its velocity is only a stored number.
class PhysicsBody {
public:
    struct Settings {
        float mass = 1000;
        Vec3 centreOfMass;             // relative to the body
        Vec3 inertiaSize{3, 2, 6};     // it turns like a solid box of this size, whatever its colliders are
        float friction = 0.3f;         // multiplied by the other side's; the ground's is 1
        float spinDamping = 0.99f;     // share of its spin that it loses in a second
        float fastestFall = 20;        // metres a second; a faster body could pass through the ground between two steps
        float fastestSpin = INFINITY;  // radians a second
        float sweptRadius = 0;       // of a sphere that is swept along each step, so that a fast body passes through nothing; 0: no sphere
        uint32_t sweptLayers = ~0u;  // the layers that the sphere checks, a bit each
        bool vehicle = false;        // is never tipped over by what it drives against
        bool contactForEachPart = false;  // otherwise, something that touches several of its colliders is one contact
        bool kinematic = false;
        float fastestPush = INFINITY;  // metres a second; a kinematic body that moves faster passes through others for a second
        bool weightless = false;
        bool frozenRotation = false;

        bool operator==(const Settings&) const = default;
    };

    PhysicsBody(PhysicsWorld& world, const Pose& pose, const Settings& settings);
    ~PhysicsBody();  // destroy its colliders first
    PhysicsBody(const PhysicsBody&) = delete;

    // The pose after the last step, and one between the last two steps, for frames that are drawn between steps.
    const Pose& Current() const { return current; }
    Pose Blended(float share) const;
    void MoveTo(const Pose& pose);     // at once, with nothing in between
    void TurnTo(Quat rotation);        // at once; the poses between the last two steps turn, too
    void TurnWithStep(Quat rotation);  // at once, but the poses between this step and the next turn gradually

    Vec3 Velocity() const;
    void Velocity(Vec3 velocity);
    Vec3 Spin() const;  // about the world's axes, in radians a second
    void Spin(Vec3 spin);
    void Accelerate(Vec3 acceleration);               // during the next step; several add up
    void Push(Vec3 force, Vec3 worldPoint);           // a force during the next step, which may turn the body
    void AccelerateSpin(Vec3 acceleration);           // during the next step, whatever its mass and size
    void Kick(Vec3 velocityChange, Vec3 worldPoint);  // when the next step begins, whatever its mass
    void Twist(Vec3 torque);                          // about the world's axes, during the next step

    // What gravity and the forces applied so far will do to the body in the next step.
    Vec3 ComingAcceleration() const;
    Vec3 ComingSpinAcceleration() const;
    Vec3 InverseInertia() const;  // about its own axes

    const Settings& CurrentSettings() const { return settings; }
    void Change(const Settings& wanted);  // keeps its contacts and its movement
    const std::vector<PhysicsCollider*>& Colliders() const { return colliders; }

    const int id;
    RigidBody* component = nullptr;  // the scene's component for this body

private:
    friend class PhysicsCollider;
    friend class PhysicsWorld;

    void Add(PhysicsCollider& collider);
    void Remove(PhysicsCollider& collider);
    void Place(PhysicsCollider& collider);  // after its pose relative to the body has changed
    void Enter();                           // the world, with the current layers of its colliders
    void Leave();
    void ApplySettings();
    void ApplyPose();

    void BeforeStep();
    void ApplyDrive();
    void ChangeSpin(Vec3 change);  // up to fastestSpin
    void AfterStep();
    void StopAtWhatWasPassed();

    PhysicsWorld& world;
    Settings settings;
    Pose previous, current;
    Vec3 velocity, spin;             // of a kinematic body
    Vec3 steppedFrom, drive;         // of a kinematic body: where it was a step ago, and how fast it pushes
    int stepsThroughOthers = 0;      // for this many more steps it pushes nothing; see fastestPush
    Vec3 velocityBeforeStep;         // contacts report this one, because the step slows down what collides
    Vec3 dueVelocity, dueSpin;       // to be added when the next step begins
    std::optional<Quat> turnedFrom;  // set by TurnWithStep

    std::unique_ptr<btCompoundShape> compound;
    std::unique_ptr<btRigidBody> rigid;
    std::vector<PhysicsCollider*> colliders;
};
