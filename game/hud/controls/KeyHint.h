#pragma once

#include <string>

#include "engine/input/Key.h"
#include "engine/objects/Component.h"

// Shows the key for an action, beside a picture of what the action does. Hidden on touch screens, which have a button there.
class KeyHint : public Component {
public:
    std::string action;  // "Fire Primary"; for one direction of an axis, "Turret Left"

    static std::string Caption(Key key);  // letters as printed on the key, other keys in the player's language

    void BeforeFirstFrame() override;
};
