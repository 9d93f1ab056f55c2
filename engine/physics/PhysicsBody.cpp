#include "engine/physics/PhysicsBody.h"

#include <algorithm>
#include <cassert>
#include <cmath>
#include <utility>

#include "engine/math/Maths.h"
#include "engine/physics/Bullet.h"
#include "engine/physics/PhysicsCollider.h"
#include "engine/physics/PhysicsWorld.h"

// A single value that isn't finite would remove a body from the world for good, so writing one is ignored.
static bool IsFinite(Vec3 v) {
    return std::isfinite(v.x + v.y + v.z);
}

PhysicsBody::PhysicsBody(PhysicsWorld& world, const Pose& pose, const Settings& settings)
    : id(++world.lastId),
      world(world),
      settings(settings),
      previous(pose),
      current(pose),
      steppedFrom(pose.position),
      compound(new btCompoundShape) {
    rigid = std::make_unique<btRigidBody>(btRigidBody::btRigidBodyConstructionInfo(0, nullptr, compound.get()));
    rigid->setUserPointer(this);
    world.bodies.push_back(this);
    ApplySettings();
    Enter();
    MoveTo(pose);
}

PhysicsBody::~PhysicsBody() {
    assert(colliders.empty());
    Leave();
    std::erase(world.bodies, this);
}

Pose PhysicsBody::Blended(float share) const {
    return {Lerp(previous.position, current.position, share), Slerp(previous.rotation, current.rotation, share)};
}

void PhysicsBody::MoveTo(const Pose& pose) {
    if (!IsFinite(pose.position) || !IsFinite(pose.rotation * Vec3::One)) return;
    previous = current = {pose.position, pose.rotation};  // a body has no scale
    turnedFrom.reset();
    dueVelocity = dueSpin = {};
    ApplyPose();
}

void PhysicsBody::TurnTo(Quat rotation) {
    if (!IsFinite(rotation * Vec3::One)) return;
    previous.rotation = (rotation * current.rotation.Inverse() * previous.rotation).Normalised();
    current.rotation = rotation.Normalised();
    ApplyPose();
}

void PhysicsBody::TurnWithStep(Quat rotation) {
    if (!turnedFrom) turnedFrom = current.rotation;
    TurnTo(rotation);
}

void PhysicsBody::ApplyPose() {
    const btTransform place = ToBullet(current) * btTransform(btQuaternion::getIdentity(), ToBullet(settings.centreOfMass));
    rigid->setInterpolationWorldTransform(place);
    rigid->setWorldTransform(place);
    rigid->updateInertiaTensor();
    rigid->activate();
    world.world->updateSingleAabb(rigid.get());
    for (auto* collider : colliders)
        if (collider->Trigger()) Place(*collider);
}

Vec3 PhysicsBody::Velocity() const {
    return settings.kinematic ? velocity : FromBullet(rigid->getLinearVelocity());
}

void PhysicsBody::Velocity(Vec3 value) {
    if (!IsFinite(value)) return;
    velocity = value;
    if (settings.kinematic) return;
    rigid->setLinearVelocity(ToBullet(value));
    rigid->activate();
}

Vec3 PhysicsBody::Spin() const {
    return settings.kinematic ? spin : FromBullet(rigid->getAngularVelocity());
}

void PhysicsBody::Spin(Vec3 value) {
    if (!IsFinite(value)) return;
    spin = value;
    if (settings.kinematic) return;
    rigid->setAngularVelocity(ToBullet(value));
    rigid->activate();
}

void PhysicsBody::Accelerate(Vec3 acceleration) {
    if (settings.kinematic || !IsFinite(acceleration)) return;
    rigid->applyCentralForce(ToBullet(acceleration * settings.mass));
    rigid->activate();
}

void PhysicsBody::Push(Vec3 force, Vec3 worldPoint) {
    if (settings.kinematic || !IsFinite(force) || !IsFinite(worldPoint)) return;
    rigid->applyForce(ToBullet(force), ToBullet(worldPoint) - rigid->getCenterOfMassPosition());
    rigid->activate();
}

void PhysicsBody::AccelerateSpin(Vec3 acceleration) {
    if (settings.kinematic || !IsFinite(acceleration)) return;
    dueSpin += acceleration * PhysicsWorld::stepTime;
    rigid->activate();
}

void PhysicsBody::Kick(Vec3 velocityChange, Vec3 worldPoint) {
    if (settings.kinematic || !IsFinite(velocityChange) || !IsFinite(worldPoint)) return;
    const btVector3 lever = ToBullet(worldPoint) - rigid->getCenterOfMassPosition();
    dueVelocity += velocityChange;
    dueSpin += FromBullet(rigid->getInvInertiaTensorWorld() * lever.cross(ToBullet(velocityChange * settings.mass)));
    rigid->activate();
}

void PhysicsBody::Twist(Vec3 torque) {
    if (settings.kinematic || !IsFinite(torque)) return;
    rigid->applyTorque(ToBullet(torque));
    rigid->activate();
}

Vec3 PhysicsBody::ComingAcceleration() const {
    return FromBullet(rigid->getGravity() + rigid->getTotalForce() * rigid->getInvMass());
}

Vec3 PhysicsBody::ComingSpinAcceleration() const {
    return FromBullet(rigid->getInvInertiaTensorWorld() * rigid->getTotalTorque());
}

Vec3 PhysicsBody::InverseInertia() const {
    return FromBullet(rigid->getInvInertiaDiagLocal());
}

void PhysicsBody::Change(const Settings& wanted) {
    if (wanted == settings) return;
    const Vec3 lastVelocity = Velocity(), lastSpin = Spin();
    Leave();
    settings = wanted;
    ApplySettings();
    Enter();
    for (auto* collider : colliders) Place(*collider);
    ApplyPose();
    Velocity(lastVelocity);
    Spin(lastSpin);
}

void PhysicsBody::ApplySettings() {
    assert(settings.mass > 0);
    rigid->setFriction(settings.friction);
    rigid->setDamping(0, settings.spinDamping);
    rigid->setAngularFactor(settings.frozenRotation ? 0 : 1);
    rigid->setFlags(settings.weightless ? BT_DISABLE_WORLD_GRAVITY : 0);
    rigid->setGravity({0, 0, 0});  // the world sets its own when the body enters

    int flags = rigid->getCollisionFlags() &
                ~(btCollisionObject::CF_STATIC_OBJECT | btCollisionObject::CF_KINEMATIC_OBJECT | btCollisionObject::CF_NO_CONTACT_RESPONSE);
    flags |= btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK;  // PhysicsWorld sees each new contact and may level it
    if (settings.kinematic) {
        rigid->setMassProps(0, {0, 0, 0});  // if it kept its mass, others would push it about
        flags |= btCollisionObject::CF_KINEMATIC_OBJECT;
    } else {
        // The inertia of a solid box: m / 12 (b² + c²).
        const Vec3 square = settings.inertiaSize * settings.inertiaSize;
        const Vec3 sums{square.y + square.z, square.x + square.z, square.x + square.y};
        rigid->setMassProps(settings.mass, ToBullet(sums * (settings.mass / 12)));
        rigid->updateInertiaTensor();
    }
    rigid->setCollisionFlags(flags);
    rigid->forceActivationState(settings.kinematic || settings.vehicle ? DISABLE_DEACTIVATION : ACTIVE_TAG);
}

void PhysicsBody::Enter() {
    uint32_t own = 0, meeting = 0;
    for (auto* collider : colliders) {
        if (collider->Trigger()) continue;
        own |= Layers::Bit(collider->Layer());
        meeting |= Layers::Meeting(collider->Layer());
    }
    world.world->addRigidBody(rigid.get(), int(own), int(meeting));
}

void PhysicsBody::Leave() {
    world.world->removeRigidBody(rigid.get());
}

void PhysicsBody::Add(PhysicsCollider& collider) {
    assert(std::ranges::count(colliders, &collider) == 0);
    colliders.push_back(&collider);
    if (collider.Trigger()) return;
    Leave();  // it comes back with the new layers, and without the contacts of removed parts
    compound->addChildShape(btTransform::getIdentity(), collider.shape.get());
    Enter();
    Place(collider);
}

void PhysicsBody::Remove(PhysicsCollider& collider) {
    assert(std::ranges::count(colliders, &collider) == 1);
    std::erase(colliders, &collider);
    if (collider.Trigger()) return;
    Leave();
    compound->removeChildShape(collider.shape.get());
    Enter();
}

void PhysicsBody::Place(PhysicsCollider& collider) {
    const Pose& pose = collider.settings.pose;
    if (collider.Trigger()) {
        collider.object->setWorldTransform(ToBullet(current * pose));
        world.world->updateSingleAabb(collider.object.get());
        return;
    }
    const btTransform inside = ToBullet(Pose{pose.position - settings.centreOfMass, pose.rotation});
    for (int i = 0; i < compound->getNumChildShapes(); ++i)
        if (compound->getChildShape(i) == collider.shape.get()) compound->updateChildTransform(i, inside);
    world.world->updateSingleAabb(rigid.get());
}

void PhysicsBody::BeforeStep() {
    const Vec3 velocityChange = std::exchange(dueVelocity, {}), spinChange = std::exchange(dueSpin, {});
    const Quat shownRotation = std::exchange(turnedFrom, {}).value_or(current.rotation);
    if (settings.kinematic) {
        ApplyDrive();
        velocityBeforeStep = velocity;
        return;
    }
    Vec3 now = Velocity() + velocityChange;
    // Slows its fall, so that it is no faster than `fastestFall` after this step, which adds `gain`. Never throws it upwards.
    const float gain = ComingAcceleration().y * PhysicsWorld::stepTime;
    now.y = std::max(now.y, std::min(-settings.fastestFall - gain, 0.f));
    if (now != Velocity()) rigid->setLinearVelocity(ToBullet(now));
    ChangeSpin(spinChange);
    previous = {current.position, shownRotation};
    steppedFrom = current.position;
    velocityBeforeStep = now;
}

void PhysicsBody::ChangeSpin(Vec3 change) {
    Vec3 now = settings.frozenRotation ? Vec3{} : Spin() + change;
    if (const float rate = now.Length(); rate > settings.fastestSpin) now = now * (settings.fastestSpin / rate);
    if (now != Spin()) rigid->setAngularVelocity(ToBullet(now));
}

// A kinematic body pushes others with its own speed. Its pose changes once a frame and not once a step, so one step may see the distance of
// several. That is why the speed is averaged over some steps, and a long distance counts as a jump.
void PhysicsBody::ApplyDrive() {
    constexpr float longestDrive = 2;    // metres in a step
    constexpr float shareOfStep = 0.2f;  // weight of each step in the average
    const Vec3 way = current.position - steppedFrom;
    steppedFrom = current.position;
    const bool isJump = way.Length() > longestDrive;
    drive = isJump ? Vec3{} : Lerp(drive, way / PhysicsWorld::stepTime, shareOfStep);

    if (settings.fastestPush < INFINITY) {
        constexpr float through = 1;  // seconds for which it passes through others
        stepsThroughOthers =
            isJump || drive.Length() > settings.fastestPush ? int(through / PhysicsWorld::stepTime) : std::max(stepsThroughOthers - 1, 0);
        const int flags = rigid->getCollisionFlags() & ~btCollisionObject::CF_NO_CONTACT_RESPONSE;
        rigid->setCollisionFlags(flags | (stepsThroughOthers > 0 ? btCollisionObject::CF_NO_CONTACT_RESPONSE : 0));
    }

    // The library works out the speed from where the body was a step ago.
    btTransform before = rigid->getWorldTransform();
    before.setOrigin(before.getOrigin() - ToBullet(drive * PhysicsWorld::stepTime));
    rigid->setInterpolationWorldTransform(before);
}

void PhysicsBody::AfterStep() {
    if (settings.kinematic) return;
    current = FromBullet(rigid->getWorldTransform() * btTransform(btQuaternion::getIdentity(), ToBullet(-settings.centreOfMass)));
    ChangeSpin({});  // contacts may have brought it above fastestSpin
    if (settings.sweptRadius > 0) StopAtWhatWasPassed();
    for (auto* collider : colliders)
        if (collider->Trigger()) Place(*collider);
}

void PhysicsBody::StopAtWhatWasPassed() {
    // 1. The distance that the body moved in this step.
    const Vec3 from = previous.Point(settings.centreOfMass), way = current.Point(settings.centreOfMass) - from;
    const float length = way.Length();
    if (length == 0) return;

    // 2. The first solid thing on the way that isn't part of the body. A sweep misses what it starts in, and after a stop the sphere may
    // touch the ground. So a much smaller sphere is swept, too, which keeps the body's centre on this side.
    uint32_t layers = 0;
    for (const auto* collider : colliders) layers |= Layers::Meeting(collider->Layer()) & settings.sweptLayers;
    float free = length;
    const auto sweep = [&](float radius, float gap) {  // the centre stops `gap` before a hit
        for (const auto& hit : world.CapsuleSweep(from, from, radius, way, length + gap, layers, /*triggers=*/false))
            if (hit.collider->Body() != this) free = Clamp(hit.distance - gap, 0, free);
    };
    if (length > settings.sweptRadius) sweep(settings.sweptRadius, 0);  // after a shorter step, the sphere still touches what it hit
    sweep(settings.sweptRadius / 20, settings.sweptRadius / 4);
    if (free == length) return;

    // 3. The body goes back to where it was stopped, and the next step finds the contact. That slows down a solid body. A body that has
    // only triggers must be stopped here.
    current.position -= way * (1 - free / length);
    ApplyPose();
    if (compound->getNumChildShapes() == 0) Velocity({});
}
