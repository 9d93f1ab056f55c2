#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/math/Pose.h"

class btCompoundShape;
class btRigidBody;
class PhysicsCollider;
class PhysicsWorld;
class RigidBody;

// Something that moves as one piece; its colliders give it its form. It is dynamic, and the world moves it, or it is
// kinematic: then it stands where it is put, pushes what is in its way, and its velocity is no more than a stored number.
class PhysicsBody {
public:
    struct Settings {
        float mass = 1000;
        Vec3 centreOfMass;                // in the body's frame
        Vec3 inertiaSize{3, 2, 6};        // it turns like a solid box of this size, whatever its colliders do
        float friction = 0.3f;            // multiplied with that of the other side; ground has 1
        float spinDamping = 0.99f;        // share of its spin that it loses in a second
        float fastestFall = 20;           // metres a second: faster, it could pass through the ground between two steps
        float fastestSpin = INFINITY;     // radians a second
        float sweptRadius = 0;            // a sphere of this size goes along each step, so that a fast body passes through nothing; 0: none
        uint32_t sweptLayers = ~0u;       // a bit each: where the sphere looks
        bool vehicle = false;             // is never tipped over by what it drives against
        bool contactForEachPart = false;  // else what touches several of its colliders is one contact
        bool kinematic = false;
        float fastestPush = INFINITY;  // metres a second: a kinematic body that moves faster goes through others for a second
        bool weightless = false;
        bool frozenRotation = false;

        bool operator==(const Settings&) const = default;
    };

    PhysicsBody(PhysicsWorld& world, const Pose& pose, const Settings& settings);
    ~PhysicsBody();  // after all its colliders
    PhysicsBody(const PhysicsBody&) = delete;

    // Where the last step left it, and between the last two steps for a picture in between.
    const Pose& Current() const { return current; }
    Pose Blended(float share) const;
    void MoveTo(const Pose& pose);     // at once, without a way in between
    void TurnTo(Quat rotation);        // at once; the poses between the last two steps turn along
    void TurnWithStep(Quat rotation);  // at once; but the poses between this step and the next turn gradually

    Vec3 Velocity() const;
    void Velocity(Vec3 velocity);
    Vec3 Spin() const;  // about the world's axes, in radians a second
    void Spin(Vec3 spin);
    void Accelerate(Vec3 acceleration);               // during the next step; several add up
    void Push(Vec3 force, Vec3 worldPoint);           // a force during the next step, which may turn the body
    void AccelerateSpin(Vec3 acceleration);           // during the next step, whatever its mass and size
    void Kick(Vec3 velocityChange, Vec3 worldPoint);  // when the next step begins, whatever its mass
    void Twist(Vec3 torque);                          // about the world's axes, during the next step

    // What gravity and the forces so far will do to it in the next step.
    Vec3 ComingAcceleration() const;
    Vec3 ComingSpinAcceleration() const;
    Vec3 InverseInertia() const;  // about its own axes

    const Settings& CurrentSettings() const { return settings; }
    void Change(const Settings& wanted);  // contacts go on, and so does its movement
    const std::vector<PhysicsCollider*>& Colliders() const { return colliders; }

    const int id;
    RigidBody* component = nullptr;  // the scene knows the body by this

private:
    friend class PhysicsCollider;
    friend class PhysicsWorld;

    void Add(PhysicsCollider& collider);
    void Remove(PhysicsCollider& collider);
    void Place(PhysicsCollider& collider);  // after its pose in the body's frame has changed
    void Enter();                           // into the world, with the layers that its colliders have now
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
    int stepsThroughOthers = 0;      // in so many more steps it pushes nobody; see fastestPush
    Vec3 velocityBeforeStep;         // what contacts tell, for the step brakes what collides
    Vec3 dueVelocity, dueSpin;       // to be added when the next step begins
    std::optional<Quat> turnedFrom;  // by TurnWithStep

    std::unique_ptr<btCompoundShape> compound;
    std::unique_ptr<btRigidBody> rigid;
    std::vector<PhysicsCollider*> colliders;
};
