#pragma once

#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// Spare: turns its object without end.
class test_SpinningMachineGuns : public Component {
public:
    Vec3 speed;  // degrees a second about its own axes

    void EachFrame() override;
};
