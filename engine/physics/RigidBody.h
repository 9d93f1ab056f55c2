#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/math/Pose.h"
#include "engine/objects/Component.h"

class PhysicsBody;
class WheelCollider;

// Lets physics move its object, with all colliders below. During a physics step the object stands where the last step left it, and during a
// frame between the last two steps. Writing the object's pose moves the body there at once. Fields may change at any time.
class RigidBody : public Component {
public:
    static constexpr int frameOrder = -1000;  // so that its object is in place before other components look

    RigidBody();
    ~RigidBody() override;

    float mass = 1;
    Vec3 centreOfMass;
    Vec3 inertiaSize = Vec3::One;     // it turns like a solid box of this size; vehicles without WheelColliders ignore this
    bool kinematic = false;           // only the scene moves it; it pushes others, and its velocity is only a stored number
    float fastestPush = INFINITY;     // metres a second; a faster kinematic body passes through others for a moment
    bool vehicle = false;             // slides and turns like a tank, and nothing it drives against tips it over
    bool contactForEachPart = false;  // otherwise, something that touches several of its colliders is one contact
    bool weightless = false;
    float fastestFall = 20;        // metres a second; a body that may be faster needs `sweptRadius`
    float fastestSpin = INFINITY;  // radians a second
    bool frozenRotation = false;   // physics doesn't turn it

    // A fast body could pass through things between two steps. With a radius, a sphere is swept along each step, and the body stops where
    // the sphere hits something.
    float sweptRadius = 0;
    uint32_t sweptLayers = ~0u;  // the layers that the sphere checks, out of those that the colliders meet

    Vec3 Velocity() const;
    void Velocity(Vec3 velocity);
    Vec3 Spin() const;  // about the world's axes, radians a second
    void Spin(Vec3 spin);
    void Accelerate(Vec3 acceleration);               // during the next step; several add up
    void Push(Vec3 force, Vec3 worldPoint);           // a force during the next step, which may turn the body
    void Twist(Vec3 torque);                          // a torque during the next step, about the world's axes
    void AccelerateSpin(Vec3 acceleration);           // about the world's axes, during the next step, whatever its mass and size
    void Kick(Vec3 velocityChange, Vec3 worldPoint);  // when the next step begins, whatever its mass; this may turn it, too

    // Turns a moving body without a jump. Writing the object's rotation would also move it to where its last step ended.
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

    PhysicsBody& UpdatedBody() const;  // `body`, brought up to date with the fields
    void TakePose();                   // from the object to the body, if the object's pose was written
    void ShowPose(const Pose& pose);

    std::unique_ptr<PhysicsBody> body;
    std::vector<WheelCollider*> wheels;  // the body stands on these
    Pose shown;                          // the object's local pose, as physics last read or wrote it
    bool stepping = false;               // the object's pose is that of a physics step, not of a frame
    Vec3 velocity, spin;                 // written before `body` exists, which then begins with them
};
