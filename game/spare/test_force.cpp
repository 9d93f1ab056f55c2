/*
 * Pushes its body once at the start, and destroys its object at the first contact.
 */
#include "game/spare/test_force.h"

#include "engine/data/SceneClass.h"
#include "engine/physics/RigidBody.h"

SCENE_CLASS(test_force, Component, rb)

static constexpr Vec3 Force{0, 0, -1000};

void test_force::BeforeFirstFrame() {
    if (!rb) rb = object.Get<RigidBody>();
    // The heavier the body, the weaker the push: a mass of 10 gives -100 along z.
    rb->Accelerate(Force / rb->mass);
}

void test_force::WhenContactBegins(const Contact&) {
    object.Destroy();
}
