#include "engine/physics/WheelSolver.h"

#include <algorithm>
#include <cassert>

#include "engine/math/Maths.h"
#include "engine/physics/PhysicsBody.h"
#include "engine/physics/PhysicsCollider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/WheelCollider.h"

namespace {
constexpr float steepestGround = 0.5f;  // cosine; the body's own colliders stand against anything steeper
constexpr float fastestDroop = 3;       // metres a second at which a wheel sinks when it has left the ground
constexpr float slowestRolling = 2;     // metres a second; slip is measured against at least this, or every start would be a skid
// Metres a second by which a tyre may be faster than the ground. One engine turns all wheels, so none races by itself.
constexpr float mostWheelspin = 6;

// How fast a tyre slides for each unit of impulse while it still grips. It is 0 at rest, so nothing creeps down a slope.
float Give(const WheelCollider::FrictionCurve& curve, float rolling, float loadImpulse) {
    return rolling / std::max(curve.Slope() * loadImpulse, 0.001f);
}

float MostImpulse(const WheelCollider::FrictionCurve& curve, float sliding, float rolling, float loadImpulse) {
    return curve.Limit(std::abs(sliding) / std::max(rolling, slowestRolling)) * loadImpulse;
}
}

void WheelSolver::Carry(const PhysicsWorld& world, PhysicsBody& body, const Pose& shown, std::span<WheelCollider* const> wheels) {
    assert(!wheels.empty());
    if (body.CurrentSettings().kinematic) {
        for (auto* wheel : wheels) {
            wheel->groundHit = {};
            wheel->previousTravel = wheel->travel;
            wheel->treadSpeed = 0;
        }
        return;
    }

    WheelSolver solver(body, wheels);
    // The wheel's pose relative to the body, without the object's scale.
    for (auto* wheel : wheels) solver.FindGround(world, *wheel, wheel->object.World().Inside({shown.position, shown.rotation}));
    for (int part = 0; part < solver.parts; ++part) solver.SubStep();
    for (const Tyre& tyre : solver.tyres) {
        body.Push(solver.pose.Direction(tyre.impulse / PhysicsWorld::stepTime), tyre.wheel->groundHit.point);
        tyre.wheel->travel = Clamp(tyre.travel, 0, tyre.wheel->suspensionDistance);
    }
}

WheelSolver::WheelSolver(const PhysicsBody& body, std::span<WheelCollider* const> wheels)
    : body(body),
      pose(body.Current()),
      velocity(pose.DirectionInside(body.Velocity())),
      spin(pose.DirectionInside(body.Spin())),
      acceleration(pose.DirectionInside(body.ComingAcceleration())),
      spinAcceleration(pose.DirectionInside(body.ComingSpinAcceleration())),
      inverseInertia(body.InverseInertia()),
      weightShare(body.CurrentSettings().mass * PhysicsWorld::gravity.Length() / float(wheels.size())) {
    for (const auto* wheel : wheels) {
        const auto& steps = wheel->subSteps;
        parts = std::max(parts, velocity.Length() < steps.speedThreshold ? steps.below : steps.above);
    }
    time = PhysicsWorld::stepTime / float(parts);
    tyres.reserve(wheels.size());
}

// ---- Where the tyres stand

void WheelSolver::FindGround(const PhysicsWorld& world, WheelCollider& wheel, const Pose& place) {
    // 1. The ray begins at the top of the tyre, so that it still finds the ground when a hard landing has pressed the wheel into it.
    const Vec3 up = place.rotation.Up(), top = place.Point(wheel.centre) + up * wheel.radius;
    const float reach = 2 * wheel.radius + wheel.suspensionDistance;
    const auto hit = world.Ray(pose.Point(top), pose.Direction(-up), reach, WheelCollider::GroundLayers(), /*triggers=*/false);
    const Vec3 normal = pose.DirectionInside(hit.normal);
    wheel.previousTravel = wheel.travel;

    // 2. In the air, the wheel hangs down and turns with the speed of the ground below.
    if (!hit || hit.collider->Body() == &body || Dot(normal, up) < steepestGround) {
        wheel.groundHit = {};
        wheel.travel = MoveTowards(wheel.travel, wheel.suspensionDistance, fastestDroop * PhysicsWorld::stepTime);
        wheel.treadSpeed = Dot(velocity, place.rotation.Forward());
        wheel.forwardForce = wheel.sidewaysForce = 0;
        return;
    }

    // 3. On the ground, the wheel rolls along the surface in the direction in which it is steered.
    wheel.groundHit = {hit.point, hit.normal, hit.distance, hit.collider->component};
    const Vec3 point = pose.PointInside(hit.point);
    const Vec3 forward = Cross((place.rotation * Quat::Euler(0, wheel.steerAngle, 0)).Right(), normal).Normalised();
    tyres.push_back({.wheel = &wheel,
                     .normal = AxisAt(point, normal),
                     .forward = AxisAt(point, forward),
                     .sideways = AxisAt(point, Cross(normal, forward)),
                     .upright = Dot(normal, up),
                     .travel = hit.distance - 2 * wheel.radius});
}

WheelSolver::Axis WheelSolver::AxisAt(Vec3 point, Vec3 direction) const {
    const Vec3 lever = Cross(point - body.CurrentSettings().centreOfMass, direction), turn = lever * inverseInertia;
    return {direction, lever, turn, 1 / body.CurrentSettings().mass + Dot(lever, turn)};
}

float WheelSolver::Speed(const Axis& axis) const {
    return Dot(velocity, axis.direction) + Dot(spin, axis.lever);
}

void WheelSolver::Apply(Tyre& tyre, const Axis& axis, float impulse) {
    velocity += axis.direction * (impulse / body.CurrentSettings().mass);
    spin += axis.turn * impulse;
    tyre.impulse += axis.direction * impulse;
}

// ---- A part of the step

void WheelSolver::SubStep() {
    // 1. Work out the force of every spring before any of them moves the body, so that the order of the wheels can't tilt it.
    for (Tyre& tyre : tyres) Bear(tyre);

    // 2. As a first guess, the tyres grip as they did a moment ago. If the body is at rest, all these forces cancel out.
    velocity += acceleration * time;
    spin += spinAcceleration * time;
    for (Tyre& tyre : tyres) {
        Apply(tyre, tyre.normal, tyre.load * time);
        Apply(tyre, tyre.forward, tyre.wheel->forwardForce * time);
        Apply(tyre, tyre.sideways, tyre.wheel->sidewaysForce * time);
    }

    // 3. Each tyre then corrects its grip by the motion that is left.
    for (Tyre& tyre : tyres) {
        StopTravel(tyre);
        HoldTrack(tyre);
        Roll(tyre);
    }
    for (Tyre& tyre : tyres) tyre.travel += Speed(tyre.normal) / tyre.upright * time;
}

// F = share of the weight + k (rest - travel) - c v. The damper's force is at most what would stop the body within this part.
void WheelSolver::Bear(Tyre& tyre) {
    const WheelCollider& wheel = *tyre.wheel;
    const auto& [spring, damper, targetPosition] = wheel.suspensionSpring;
    const float rest = wheel.suspensionDistance * (1 - targetPosition);
    const float damping = std::min(damper, 1 / (tyre.normal.inverseMass * time * float(tyres.size())));
    const float force = weightShare + spring * (rest - std::max(tyre.travel, 0.f)) - damping * Speed(tyre.normal);
    tyre.load = tyre.travel <= wheel.suspensionDistance ? std::max(force, 0.f) : 0;
}

// A spring that has bottomed out is rigid. It lifts the body slowly, because otherwise a kerb would throw the vehicle up.
void WheelSolver::StopTravel(Tyre& tyre) {
    constexpr float liftRate = 8, fastestLift = 1;  // per second, and metres a second
    if (tyre.travel >= 0) return;
    const float lacking = std::min(-tyre.travel * liftRate, fastestLift) - Speed(tyre.normal);
    if (lacking > 0) Apply(tyre, tyre.normal, lacking / tyre.normal.inverseMass);
}

// Finds the impulse J after which the tyre slides sideways at exactly -give J, as far as its grip allows.
void WheelSolver::HoldTrack(Tyre& tyre) {
    WheelCollider& wheel = *tyre.wheel;
    const float rolling = std::abs(Speed(tyre.forward)), sliding = Speed(tyre.sideways), load = tyre.load * time;
    const float before = wheel.sidewaysForce * time, inverseMass = tyre.sideways.inverseMass;

    const float most = MostImpulse(wheel.sidewaysFriction, sliding, rolling, load);
    const float impulse =
        Clamp((before * inverseMass - sliding) / (inverseMass + Give(wheel.sidewaysFriction, rolling, load)), -most, most);
    Apply(tyre, tyre.sideways, impulse - before);
    wheel.sidewaysForce = impulse / time;
}

// The same in the direction of travel, where the wheel's own spin matters. Motor, brake and inertia are converted to the tread.
void WheelSolver::Roll(Tyre& tyre) {
    WheelCollider& wheel = *tyre.wheel;
    assert(wheel.radius > 0 && wheel.mass > 0);
    const float speed = Speed(tyre.forward), load = tyre.load * time;
    const float before = wheel.forwardForce * time, inverseMass = tyre.forward.inverseMass;
    const float give = Give(wheel.forwardFriction, std::abs(speed), load);
    const float most = MostImpulse(wheel.forwardFriction, wheel.treadSpeed - speed, std::abs(speed), load);
    const auto groundImpulse = [&](float treadSpeed, float inverseTreadMass) {
        return Clamp((treadSpeed - speed + before * inverseMass) / (inverseMass + inverseTreadMass + give), -most, most);
    };

    // 1. The momentum of the wheel and the motor, and how much of it the brake can take.
    const float treadMass = wheel.mass / 2;  // a disc
    const float momentum = wheel.treadSpeed * treadMass + wheel.motorTorque / wheel.radius * time;
    const float brake = std::abs(wheel.brakeTorque) / wheel.radius * time + (wheel.motorTorque == 0 ? wheel.coastingDrag * load : 0);

    // 2. If the brake can hold the wheel against motor and ground, it stands still. Otherwise it turns, with the full brake against it.
    float impulse = groundImpulse(0, 0);
    wheel.treadSpeed = 0;
    if (std::abs(momentum - impulse) > brake) {
        const float unhindered = (momentum - Sign(momentum - impulse) * brake) / treadMass;
        impulse = groundImpulse(unhindered, 1 / treadMass);
        // This allows everything from a locked wheel to one that turns a little faster than the ground passes.
        wheel.treadSpeed =
            Clamp(unhindered - impulse / treadMass, std::min(speed - mostWheelspin, 0.f), std::max(speed + mostWheelspin, 0.f));
    }
    Apply(tyre, tyre.forward, impulse - before);
    wheel.forwardForce = impulse / time;
}
