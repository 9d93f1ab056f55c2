#pragma once

struct TankData;

// If another vehicle has the local player's profile, the player is also playing on a second device. The device that joined later leaves,
// unless its vehicle is already in the battle: nobody can drive a player out of a fight. Returns whether this one leaves.
// Anybody can claim a profile, so this only counts if the game server knows of the other device. Its answer may come after the other
// vehicle, so this is called when a vehicle appears, and again after the answer. Debug builds stay.
bool LeaveForSecondSelf(const TankData& other);
