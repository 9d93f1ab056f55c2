#pragma once

#include "engine/objects/Component.h"

// For objects that cover a part of the hangar. When such an object appears or disappears, the camera measures again where touches turn it.
class TouchableAreaChanger : public Component {
public:
    void WhenEnabled() override { Tell(); }
    void WhenDisabled() override { Tell(); }

private:
    static void Tell();
};
