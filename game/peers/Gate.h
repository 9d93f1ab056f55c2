#pragma once

#include "engine/net/RealtimeClient.h"
#include "game/foundation/events/EventInfo.h"

// Through here comes every event of another player.
namespace Gate {
// Whether a player may send this event to others. Most events stay on the device on which they happen; with the rest each player speaks for
// himself alone, and the master for bots and the room.
bool MaySend(int sender, EventId id, EventInfo& info);

// Whether what it says can be true, and isn't said too often. What passes is counted, and a kill then names who has earned it.
bool Admit(CallInfo from, EventId id, EventInfo& info);
}
