#pragma once

#include <string>

// How a player's controls feel.
struct InputBehavior {
    int id = 0;                    // which of the player's behaviours it is
    float sensitivity = 1;         // factor for a gamepad's sticks
    float deadZone = 0.1f;         // of a gamepad's sticks
    float buttonThreshold = 0.5f;  // an axis beyond this presses a button action

    std::string ToXml() const;
    bool FromXml(const std::string& text);  // false, without any change, if it can't be read or has another id
};
