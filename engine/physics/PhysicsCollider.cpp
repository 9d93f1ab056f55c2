#include "engine/physics/PhysicsCollider.h"

#include "engine/physics/Bullet.h"
#include "engine/physics/PhysicsBody.h"
#include "engine/physics/PhysicsWorld.h"

PhysicsCollider::PhysicsCollider(PhysicsWorld& world, const Settings& settings, PhysicsBody* body)
    : id(++world.lastId), world(world), settings(settings), body(body), shape(settings.shape->Make()) {
    shape->setUserPointer(this);
    if (settings.trigger || !body) {
        object = std::make_unique<btCollisionObject>();
        object->setCollisionShape(shape.get());
        object->setUserPointer(body);
        object->setFriction(1);
        if (settings.trigger) {
            object->setCollisionFlags(btCollisionObject::CF_STATIC_OBJECT | btCollisionObject::CF_NO_CONTACT_RESPONSE);
            object->forceActivationState(DISABLE_DEACTIVATION);  // so that it notices sleeping bodies, too
        } else {
            // The callback lets PhysicsWorld level the contacts, so that none tips a vehicle over.
            object->setCollisionFlags(btCollisionObject::CF_STATIC_OBJECT | btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK);
            object->forceActivationState(ISLAND_SLEEPING);  // so that what sleeps on it costs nothing
        }
    }
    world.colliders[id] = this;
    Enter();
}

PhysicsCollider::~PhysicsCollider() {
    Leave();
    world.colliders.erase(id);
}

void PhysicsCollider::Enter() {
    if (object) {
        object->setWorldTransform(ToBullet(WorldPose()));
        world.world->addCollisionObject(object.get(), int(Layers::Bit(settings.layer)), int(Layers::Meeting(settings.layer)));
    }
    if (body) body->Add(*this);
}

void PhysicsCollider::Leave() {
    if (body) body->Remove(*this);
    if (object) world.world->removeCollisionObject(object.get());
    if (!body && !settings.trigger) world.WakeAll();  // something may have rested on it
}

void PhysicsCollider::MoveTo(const Pose& pose) {
    settings.pose = pose;
    if (body) return body->Place(*this);
    object->setWorldTransform(ToBullet(pose));
    world.world->updateSingleAabb(object.get());
    if (!settings.trigger) world.WakeAll();
}

void PhysicsCollider::Layer(int layer) {
    if (layer == settings.layer) return;
    Leave();
    settings.layer = layer;
    Enter();
}

Pose PhysicsCollider::WorldPose() const {
    return body ? body->Current() * settings.pose : settings.pose;
}

Box PhysicsCollider::Bounds() const {
    btVector3 min, max;
    shape->getAabb(ToBullet(WorldPose()), min, max);
    return {FromBullet(min), FromBullet(max)};
}
