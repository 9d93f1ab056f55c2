#pragma once

#include "game/foundation/events/EventInfo.h"

// What an event tells. If its payload is of another class than the listener expects, that is the sender's mistake: these throw, and the bus
// logs it.
template <class Payload>
const Payload& PayloadOf(EventInfo* info) {
    return dynamic_cast<const Payload&>(*info);
}

template <class Number = int>
Number NumberOf(EventInfo* info) {
    return static_cast<Number>(PayloadOf<EventInfo_I>(info).int1);
}
