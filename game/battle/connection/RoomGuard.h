#pragma once

#include "engine/net/NetValue.h"

// The room keeps whatever anybody writes into its properties, unless its server refuses that. So each game heeds only those who may
// write a property, and the master puts back what others have changed, for those who come later.
namespace RoomGuard {
void Begin();                     // in a new room, with what is written there
void End();                       // until the next one
const NetValue::Table* Heeded();  // none outside a battle's room

NetValue::Table Heed(const NetValue::Table& changed, int sender);  // what of it counts
void PutBack();                                                    // each frame; it is the master's work
}
