#pragma once

#include "engine/net/NetValue.h"

// The room stores whatever any player writes into its properties, unless the server refuses it. So each device only accepts changes from
// players who may make them, and the master restores the right values for players who join later.
namespace RoomGuard {
void Begin();                       // in a new room, accepting its present properties
void End();                         // forgets the accepted properties until the next room begins
const NetValue::Table* Accepted();  // the properties as they should be; null outside a battle's room

NetValue::Table Accept(const NetValue::Table& changed, int sender);  // returns the accepted changes
void PutBack();                                                      // called each frame; only the master does anything
}
