#pragma once

#include "engine/objects/Coroutine.h"
#include "engine/objects/Tracked.h"

class VehicleController;

// In a deathmatch clanmates spare each other, and anybody can name a clan and a profile. So another player's vehicle has the own clan's
// name only once the game server says that its player is a member, and in this room.
Task<> ConfirmClanmate(Ref<VehicleController> vehicle);

// The answer isn't there yet. His device may have it already, and then nothing from here hurts him.
bool MayBeClanmate(const Ref<VehicleController>& vehicle);
