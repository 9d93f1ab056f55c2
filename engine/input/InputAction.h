#pragma once

#include "engine/base/Enum.h"

#include <string>

ENUM(ControllerType, Keyboard, Mouse, Joystick, Custom)

// The directions of an axis. A button has only the positive one.
ENUM(AxisContribution, Positive, Negative)

// Something that the player can do, on whatever controller.
struct InputAction {
    int id = 0;
    std::string name;
    bool isAxis = false;
    std::string positiveDescriptiveName, negativeDescriptiveName;  // of an axis: "Turn Right", "Turn Left"
    int category = 0;  // spare: nothing reads it, and it is always 0, because only maps have categories

    const std::string& NameTowards(AxisContribution direction) const {
        if (!isAxis) return name;
        return direction == AxisContribution::Negative ? negativeDescriptiveName : positiveDescriptiveName;
    }
};

// All controller maps of a category are switched on and off together.
struct MapCategory {
    int id = 0;
    std::string name;
    bool userAssignable = true;
    bool enabledAtStart = false;
};
