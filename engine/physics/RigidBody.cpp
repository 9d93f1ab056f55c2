#include "engine/physics/RigidBody.h"

#include <algorithm>

#include "engine/data/SceneClass.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsBody.h"
#include "engine/physics/PhysicsCollider.h"
#include "engine/physics/PhysicsScene.h"

SCENE_CLASS(RigidBody, Component, mass, centreOfMass, inertiaSize, kinematic, vehicle, contactForEachPart, weightless, fastestFall,
            fastestSpin, frozenRotation, sweptRadius)

RigidBody::RigidBody() = default;
RigidBody::~RigidBody() = default;

static PhysicsBody::Settings SettingsOf(const RigidBody& body) {
    PhysicsBody::Settings settings;  // the defaults are right for vehicles
    if (!body.vehicle) settings.friction = 0.5f;
    if (!body.vehicle || body.HasWheels()) {
        settings.inertiaSize = body.inertiaSize;
        settings.spinDamping = 0.05f;
    }
    settings.mass = std::max(body.mass, 0.001f);
    settings.centreOfMass = body.centreOfMass;
    settings.kinematic = body.kinematic;
    settings.fastestPush = body.fastestPush;
    settings.vehicle = body.vehicle;
    settings.contactForEachPart = body.contactForEachPart;
    settings.weightless = body.weightless;
    settings.fastestFall = body.fastestFall;
    settings.fastestSpin = body.fastestSpin;
    settings.frozenRotation = body.frozenRotation;
    settings.sweptRadius = body.sweptRadius;
    settings.sweptLayers = body.sweptLayers;
    return settings;
}

void RigidBody::WhenEnabled() {
    // The colliders look for their body in the next step, when this one exists.
    for (auto& collider : object.GetBelow<Collider>(/*hiddenToo=*/true)) collider->LookForBody();
    body = std::make_unique<PhysicsBody>(PhysicsScene::World(), object.World(), SettingsOf(*this));
    body->component = this;
    body->Velocity(velocity);
    body->Spin(spin);
    shown = object.pose;
    PhysicsScene::bodies.push_back(this);
}

void RigidBody::WhenDisabled() {
    for (auto* part : std::vector(body->Colliders())) part->component->LookForBody();
    std::erase(PhysicsScene::bodies, this);
    body.reset();
    velocity = spin = {};
}

PhysicsBody& RigidBody::UpdatedBody() const {
    body->Change(SettingsOf(*this));
    return *body;
}

Vec3 RigidBody::Velocity() const {
    return body ? UpdatedBody().Velocity() : velocity;
}

void RigidBody::Velocity(Vec3 value) {
    body ? UpdatedBody().Velocity(value) : void(velocity = value);
}

Vec3 RigidBody::Spin() const {
    return body ? UpdatedBody().Spin() : spin;
}

void RigidBody::Spin(Vec3 value) {
    body ? UpdatedBody().Spin(value) : void(spin = value);
}

void RigidBody::Accelerate(Vec3 acceleration) {
    if (body) UpdatedBody().Accelerate(acceleration);
}

void RigidBody::Push(Vec3 force, Vec3 worldPoint) {
    if (body) UpdatedBody().Push(force, worldPoint);
}

void RigidBody::Twist(Vec3 torque) {
    if (body) UpdatedBody().Twist(torque);
}

void RigidBody::AccelerateSpin(Vec3 acceleration) {
    if (body) UpdatedBody().AccelerateSpin(acceleration);
}

void RigidBody::Kick(Vec3 velocityChange, Vec3 worldPoint) {
    if (body) UpdatedBody().Kick(velocityChange, worldPoint);
}

// The object shows an older rotation than the body's, unless somebody has written it since.
Quat RigidBody::Rotation() const {
    return body && !kinematic && object.pose.rotation == shown.rotation ? body->Current().rotation : object.Rotation();
}

void RigidBody::Rotation(Quat rotation) {
    if (!body || kinematic) return object.Rotation(rotation);
    TakePose();
    stepping ? body->TurnWithStep(rotation) : body->TurnTo(rotation);
    ShowPose(stepping ? body->Current() : body->Blended(PhysicsScene::ShareOfStep()));
}

void RigidBody::EachPhysicsStep() {
    stepping = true;
    TakePose();
    ShowPose(body->Current());
}

void RigidBody::EachFrame() {
    stepping = false;
    TakePose();
    ShowPose(body->Blended(PhysicsScene::ShareOfStep()));
}

// Only what was written moves the body. The rest stays the body's own, because the object shows a pose between two steps.
void RigidBody::TakePose() {
    PhysicsBody& updated = UpdatedBody();
    if (kinematic) {
        const Pose world = object.World();
        if (world.position != updated.Current().position || world.rotation != updated.Current().rotation) updated.MoveTo(world);
        return;
    }
    if (object.pose == shown) return;
    const Pose written = object.World();
    updated.MoveTo({object.pose.position == shown.position ? updated.Current().position : written.position,
                    object.pose.rotation == shown.rotation ? updated.Current().rotation : written.rotation});
    shown = object.pose;
}

void RigidBody::ShowPose(const Pose& pose) {
    if (kinematic) return;
    const auto parent = object.Parent();
    const Pose own = parent ? pose.Inside(parent->World()) : pose;
    object.pose.position = own.position;
    object.pose.rotation = own.rotation;
    shown = object.pose;
}
