#pragma once

#include "engine/math/Rect.h"
#include "game/foundation/events/EventRecord.h"

// A part of the screen in which a touch doesn't turn the turret. (The dead zones of JoystickController are something else: small movements
// of a stick that don't count.)
struct IDeadZone {
    virtual ~IDeadZone() = default;
    virtual Rect GetDeadZone() const = 0;  // in screen pixels
};

struct DeadZoneChange {
    Ref<IDeadZone> zone;
    bool isShown = false;
    EVENT_RECORD(DeadZoneChange, EventInfo_U, DeadZoneObjectStateChanged)
};
