#include "game/spare/PlayerDebugController.h"

#include "engine/data/SceneClass.h"
#include "engine/input/RawInput.h"
#include "engine/physics/RigidBody.h"

SCENE_CLASS(PlayerDebugController, Component, moveForceAmount, torqueForceAmount, jumpForceAmount)

using RawInput::Held;

void PlayerDebugController::WhenWoken() {
    rigidbody = object.Get<RigidBody>();
}

void PlayerDebugController::EachFrame() {
    jumps |= RawInput::Pressed(Key::Space);
}

void PlayerDebugController::EachPhysicsStep() {
    const Quat rotation = rigidbody->Rotation();
    const Vec3 way{float(Held(Key::D) - Held(Key::A)), 0, float(Held(Key::W) - Held(Key::S))};
    rigidbody->Accelerate(rotation * way * (moveForceAmount / rigidbody->mass));

    // Without a key, its spin is slowed down.
    const float turn = Held(Key::E) ? 1 : Held(Key::Q) ? -1 : 0;
    rigidbody->Twist(turn != 0 ? rotation.Up() * (turn * torqueForceAmount) : -rigidbody->Spin());

    if (std::exchange(jumps, false)) rigidbody->Velocity(rigidbody->Velocity() + Vec3::Up * (jumpForceAmount / rigidbody->mass));
}
