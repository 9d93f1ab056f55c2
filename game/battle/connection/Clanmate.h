#pragma once

#include "engine/objects/Coroutine.h"
#include "engine/objects/Tracked.h"

class VehicleController;

// In a deathmatch clanmates spare each other, and anybody can name a clan and a profile. So another player's vehicle has the own clan's
// name only once the game server says that its player is a member, and in this room.
Task<> ConfirmClanmate(Ref<VehicleController> vehicle);

// True until the game server has answered. His device may have its own answer already, and then this player's hits don't hurt him.
bool MayBeClanmate(const Ref<VehicleController>& vehicle);
