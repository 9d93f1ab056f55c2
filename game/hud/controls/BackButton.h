#pragma once

#include "engine/objects/Component.h"

// The key or button "Back": closes what is open over the battle, or opens the table with the button to leave.
class BackButton : public Component {
public:
    void EachFrame() override;
};
