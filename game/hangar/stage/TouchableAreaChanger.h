#pragma once

#include "engine/objects/Component.h"

// Stands on an object that covers a part of the hangar. When that comes and goes, the camera finds out anew where touches turn it.
class TouchableAreaChanger : public Component {
public:
    void WhenEnabled() override { Tell(); }
    void WhenDisabled() override { Tell(); }

private:
    static void Tell();
};
