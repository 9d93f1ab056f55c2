#pragma once

#include "engine/net/RealtimeClient.h"
#include "game/foundation/events/EventInfo.h"

// Whether a player may tell others of this event. Most events concern this device alone, and of the rest each player may
// only speak for himself; for bots and for the room the master speaks.
bool MayComeFrom(int sender, EventId id, EventInfo& info);

// Whether that is no more than his device can honestly have to tell: how often, how hard, how far. What passes is counted.
bool IsWithinMeans(CallInfo from, EventId id, EventInfo& info);
