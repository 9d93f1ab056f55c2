#pragma once

#include "engine/objects/Component.h"

// Stand-in: the slider that sets the speed of what flies. So far nothing moves it.
class ThrottleLevel : public Component {
public:
    static inline float Value = 0;  // 0 at the bottom, 1 at the top
    bool IsOn = true;
};
