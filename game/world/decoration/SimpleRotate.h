#pragma once

#include "engine/base/Enum.h"
#include "engine/math/Vec.h"
#include "engine/objects/Component.h"

// Turns its object about one of its own axes.
class SimpleRotate : public Component {
public:
    INNER_ENUM(RotationAxis, Xaxis, Yaxis, Zaxis)

    RotationAxis selectedAxis = RotationAxis::Xaxis;
    float speed = 1;  // degrees a second

    void BeforeFirstFrame() override;
    void EachFrame() override;

private:
    Vec3 axis;
};
