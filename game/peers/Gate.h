#pragma once

#include "engine/net/RealtimeClient.h"
#include "game/foundation/events/EventInfo.h"

// Through here comes every event of another player.
namespace Gate {
// Whether he may tell others of it. Most events concern this device alone, and of the rest each player may only speak for himself; for bots
// and for the room the master speaks.
bool MaySend(int sender, EventId id, EventInfo& info);

// Whether that can be true, and he hasn't said it too often. What passes is used up, and a kill names who has earned it.
bool Admit(CallInfo from, EventId id, EventInfo& info);
}
