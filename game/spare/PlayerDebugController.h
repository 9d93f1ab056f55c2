#pragma once

#include "engine/objects/Component.h"

class RigidBody;

// Spare: pushes its body around: W, A, S and D move it, Q and E turn it, Space makes it jump.
class PlayerDebugController : public Component {
public:
    float moveForceAmount = 50, torqueForceAmount = 0.25f;
    float jumpForceAmount = 500;  // an impulse

    void WhenWoken() override;
    void EachFrame() override;
    void EachPhysicsStep() override;

private:
    Ref<RigidBody> rigidbody;
    bool jumps = false;  // a frame may have no physics step or several, but a press is one jump
};
