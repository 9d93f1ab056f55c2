#pragma once

#include <span>
#include <vector>

#include "engine/math/Pose.h"

class PhysicsBody;
class PhysicsWorld;
class WheelCollider;

// Works out the forces of a body's wheels for the coming step. Springs and tyres are too stiff for a step of that length, and each wheel
// affects the others. So the solver simulates the step in small parts, on a copy of the body's motion, and gives the body the mean
// forces. All vectors are relative to the body.
class WheelSolver {
public:
    // `shown` is the pose of the body's object in the scene.
    static void Carry(const PhysicsWorld& world, PhysicsBody& body, const Pose& shown, std::span<WheelCollider* const> wheels);

private:
    // One direction at the point where a tyre touches the ground.
    struct Axis {
        Vec3 direction;
        Vec3 lever, turn;       // an impulse of 1 has this moment and adds this spin
        float inverseMass = 0;  // an impulse of 1 changes the point's speed by this much
    };

    struct Tyre {
        WheelCollider* wheel = nullptr;
        Axis normal, forward, sideways;
        float upright = 1;  // cosine between the spring and the ground's normal
        float travel = 0;   // below 0: the spring has bottomed out
        float load = 0;     // newtons
        Vec3 impulse;       // on the body, so far
    };

    WheelSolver(const PhysicsBody& body, std::span<WheelCollider* const> wheels);

    void FindGround(const PhysicsWorld& world, WheelCollider& wheel, const Pose& place);
    Axis AxisAt(Vec3 point, Vec3 direction) const;
    float Speed(const Axis& axis) const;
    void Apply(Tyre& tyre, const Axis& axis, float impulse);

    void SubStep();
    void Bear(Tyre& tyre);
    void HoldTrack(Tyre& tyre);
    void Roll(Tyre& tyre);
    void StopTravel(Tyre& tyre);

    const PhysicsBody& body;
    const Pose pose;
    Vec3 velocity, spin;
    Vec3 acceleration, spinAcceleration;  // from everything else that acts on the body
    Vec3 inverseInertia;
    float weightShare = 0;  // newtons on each wheel
    int parts = 1;
    float time = 0;           // seconds in one part
    std::vector<Tyre> tyres;  // those that touch the ground
};
