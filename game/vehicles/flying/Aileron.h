#pragma once

#include "engine/base/Enum.h"
#include "engine/math/Quat.h"
#include "engine/objects/Component.h"

// A control surface of a warplane. Its object's origin lies on the hinge.
class Aileron : public Component {
public:
    INNER_ENUM(Steering, Horizontal, Vertical)
    static constexpr float STEERING_RATIO = 7.f / 18;  // turns the stick's 90 degrees into 35

    Steering steering = Steering::Horizontal;  // the axis of the stick that moves it
    bool reverseTurning = false;
    bool turnOverY = false;  // its hinge is vertical, like a rudder's

    void Turn(Steering axis, float value);  // -1 to 1

    void BeforeFirstFrame() override;

private:
    float storedTurningValue = 0;
    Quat defaultLocalRotation;
};
