#pragma once

#include "engine/input/Key.h"

#include <string>
#include <vector>

enum class ControllerType { Keyboard, Mouse, Joystick, Custom };
enum class Pole { Positive, Negative };

// Something the player can ask for, by whatever means.
struct InputAction {
    int id = 0;
    std::string name;
    bool isAxis = false;
    std::string positiveName, negativeName;  // of an axis: "Turn Right", "Turn Left"
    int category = 0;
};

// Maps of a category are switched on together.
struct MapCategory {
    int id = 0;
    std::string name;
    bool userAssignable = true;
};

// How a player's controls feel.
struct InputBehavior {
    int id = 0;
    float sensitivity = 1;         // factor for sticks and other axes
    float deadZone = 0.1f;         // of a gamepad's sticks
    float buttonThreshold = 0.5f;  // an axis beyond it presses a button action

    std::string ToXml() const;
    bool FromXml(const std::string& text);  // false, and nothing changes, when it can't be read
};
