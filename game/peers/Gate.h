#pragma once

#include "engine/net/RealtimeClient.h"
#include "game/foundation/events/EventInfo.h"

// Every event from another player passes through here.
namespace Gate {
void Receive(const NetValue& content, CallInfo from);  // sends it on to this device's handlers, unless it is refused

// Whether a player may send this event to others. Most events must stay on the device on which they happen. A player may only send the
// rest about their own vehicle, and the master also about bots and the room.
bool MaySend(int sender, EventId id, EventInfo& info);

// Whether the event can be true, and isn't sent too often. An accepted event is counted, and a kill then names whoever has earned it.
bool Admit(CallInfo from, EventId id, EventInfo& info);
}
