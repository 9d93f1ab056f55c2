#pragma once

#include "engine/objects/Component.h"

class RigidBody;

// Spare: a projectile for trying out other objects. It flies backwards, and disappears when it hits something.
class test_force : public Component {
public:
    Ref<RigidBody> rb;  // if not set, the one on this object

    void BeforeFirstFrame() override;
    void WhenContactBegins(const Contact&) override;
};
