#pragma once

#include <string>

#include "engine/input/Key.h"
#include "engine/objects/Component.h"

// Its object's text is the key of an action, beside the picture of what that does. On touch screens it is hidden: a button stands there.
class KeyHint : public Component {
public:
    std::string action;  // "Fire Primary"; of an axis one direction, "Turret Left"

    static std::string Caption(Key key);  // a letter as it stands on the key, others in the player's language

    void BeforeFirstFrame() override;
};
