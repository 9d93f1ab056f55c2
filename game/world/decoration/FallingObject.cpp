/*
 * Holds a body still by making it kinematic, and hands it to physics after a contact faster than
 * the threshold. Nothing here makes it kinematic again.
 */
#include "game/world/decoration/FallingObject.h"

#include "engine/data/SceneClass.h"
#include "engine/physics/Contact.h"
#include "engine/physics/RigidBody.h"

SCENE_CLASS(FallingObject, Component)

void FallingObject::BeforeFirstFrame() {
    const auto body = object.Get<RigidBody>();
    body->kinematic = true;
    // Replaces whatever mass the scene gave the body.
    body->mass = DEFAULT_MASS;
}

void FallingObject::WhenContactBegins(const Contact& contact) {
    if (contact.relativeVelocity.Length() > RELATIVE_VELOCITY_THRESHOLD) object.Get<RigidBody>()->kinematic = false;
}
