#pragma once

#include "engine/math/Rect.h"

// A part of the screen in which a touch doesn't turn the turret.
struct IDeadZone {
    virtual ~IDeadZone() = default;
    virtual Rect GetDeadZone() = 0;  // in screen pixels
};
