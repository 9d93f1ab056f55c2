#pragma once

#include "engine/objects/Coroutine.h"
#include "engine/objects/Tracked.h"

class VehicleController;

// In a deathmatch clanmates don't hurt each other, but anybody can claim a clan and a profile. So another player's vehicle only gets the
// local player's clan name once the game server confirms that its player is a member, and in this room. Called for each new vehicle.
Task<> ConfirmClanmate(Ref<VehicleController> vehicle);

// True for a vehicle that claims the local player's clan, until the game server has answered. The other device may have its answer already,
// and then this player's hits don't hurt that vehicle.
bool MayBeClanmate(const Ref<VehicleController>& vehicle);
