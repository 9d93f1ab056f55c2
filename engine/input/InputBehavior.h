#pragma once

#include <string>

// How a player's controls feel.
struct InputBehavior {
    int id = 0;                    // which of the player's behaviours it is
    float sensitivity = 1;         // factor for the sticks of a gamepad
    float deadZone = 0.1f;         // of these sticks
    float buttonThreshold = 0.5f;  // an axis beyond it presses a button action

    std::string ToXml() const;
    bool FromXml(const std::string& text);  // false, and nothing changes, when it can't be read or is another's
};
