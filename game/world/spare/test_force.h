#pragma once

#include "engine/objects/Component.h"

class RigidBody;

// Spare: something to throw at a thing that is tried out: it flies backwards, and is gone when it hits.
class test_force : public Component {
public:
    Ref<RigidBody> rb;  // none: the one on this object

    void BeforeFirstFrame() override;
    void WhenContactBegins(const Contact&) override;
};
