#pragma once

#include <memory>
#include <vector>

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"

class PhysicsBody;
class WheelCollider;

// Lets physics move its object, with all colliders below. In physics steps the object stands where the last step left it,
// in frames between the last two steps. Whoever writes its pose puts it there at once. Fields may change at any time.
class RigidBody : public Component {
public:
    static constexpr int frameOrder = -1000;  // its object is in place before others look

    RigidBody();
    ~RigidBody() override;

    float mass = 1;
    Vec3 centreOfMass;
    Vec3 inertiaSize = Vec3::One;     // all but vehicles without wheels turn like a solid box of this size
    bool kinematic = false;           // moved by the scene alone. It pushes others, and its velocity is only a number
    float fastestPush = INFINITY;     // metres a second; a kinematic body that is faster goes through others for a moment
    bool vehicle = false;             // slides and turns as tanks do, and nothing it drives against tips it over
    bool contactForEachPart = false;  // else what touches several of its colliders is one contact
    bool weightless = false;
    float fastestFall = 20;        // metres a second; a body that may be faster needs a sweep
    float fastestSpin = INFINITY;  // radians a second
    bool frozenRotation = false;   // physics doesn't turn it

    // A fast body would pass through things between two steps. With a radius, a sphere goes along each of its steps, and the body
    // stops where that meets something.
    float sweptRadius = 0;
    uint32_t sweptLayers = ~0u;  // where it looks for things, among the layers that the colliders meet

    Vec3 Velocity() const;
    void Velocity(Vec3 velocity);
    Vec3 Spin() const;  // about the world's axes, radians a second
    void Spin(Vec3 spin);
    void Accelerate(Vec3 acceleration);               // during the next step; several add up
    void Push(Vec3 force, Vec3 worldPoint);           // a force during the next step, which may turn the body
    void Twist(Vec3 torque);                          // a torque during the next step, about the world's axes
    void AccelerateSpin(Vec3 acceleration);           // about the world's axes, during the next step, whatever its mass and size
    void Kick(Vec3 velocityChange, Vec3 worldPoint);  // when the next step begins, whatever its mass; it may turn it, too

    // Writing the object's rotation makes a moving body jump to where its last step ended; this turns it on its way.
    Quat Rotation() const;
    void Rotation(Quat rotation);

    bool HasWheels() const { return !wheels.empty(); }

    void WhenEnabled() override;
    void WhenDisabled() override;
    void EachPhysicsStep() override;
    void EachFrame() override;

private:
    friend class Collider;
    friend class WheelCollider;
    friend struct PhysicsScene;

    PhysicsBody& Made() const;  // `body`, after it was told of changed fields
    void TakePose();            // from the object to the body, if anybody wrote it
    void ShowPose(const Pose& pose);

    std::unique_ptr<PhysicsBody> body;
    std::vector<WheelCollider*> wheels;  // the body stands on these
    Pose shown;                          // the object's own pose as it was last written
    bool stepping = false;               // its object stands as in a physics step, not as in a frame
    Vec3 velocity, spin;                 // what was written before there was a `body`, which begins with them
};
