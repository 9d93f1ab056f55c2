#pragma once

#include "game/foundation/events/EventInfo.h"

// For listeners to whom a payload of another class is the sender's mistake: these throw, and the bus logs it.
template <class Payload>
const Payload& PayloadOf(EventInfo* info) {
    return dynamic_cast<const Payload&>(*info);
}

template <class Number = int>
Number NumberOf(EventInfo* info) {
    return static_cast<Number>(PayloadOf<EventInfo_I>(info).int1);
}
