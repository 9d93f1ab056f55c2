#pragma once

struct TankData;

// If another vehicle has the local player's profile, the player is also playing on a second device. The device that joined later leaves,
// unless its vehicle is already in the battle. Returns whether this one leaves.
// Anybody can claim a profile, so this only counts if the game server knows of the other device. Debug builds stay.
bool LeaveForSecondSelf(const TankData& other);
