#pragma once

struct TankData;

// If another vehicle bears this player's own profile, he plays on a second device, too. The device that came later leaves, unless its
// vehicle is in the battle already. True: this one leaves. Since anybody can claim a profile, it only counts if the game server knows of
// the other device. Debug builds stay.
bool LeaveForSecondSelf(const TankData& other);
