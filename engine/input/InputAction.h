#pragma once

#include "engine/base/Enum.h"

#include <string>

ENUM(ControllerType, Keyboard, Mouse, Joystick, Custom)

// Directions of an axis; a button has the positive one only.
ENUM(AxisContribution, Positive, Negative)

// Something the player can ask for, by whatever means.
struct InputAction {
    int id = 0;
    std::string name;
    bool isAxis = false;
    std::string positiveDescriptiveName, negativeDescriptiveName;  // of an axis: "Turn Right", "Turn Left"
    int category = 0;                                              // nothing sets it: only maps have categories

    const std::string& NameTowards(AxisContribution direction) const {
        if (!isAxis) return name;
        return direction == AxisContribution::Negative ? negativeDescriptiveName : positiveDescriptiveName;
    }
};

// Controller maps of a category are switched on together.
struct MapCategory {
    int id = 0;
    std::string name;
    bool userAssignable = true;
    bool enabledAtStart = false;
};
