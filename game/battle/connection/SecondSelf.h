#pragma once

struct TankData;

// The player's own profile in the body of another: he plays from a second device. Whoever came later leaves, before his vehicle stands;
// then this gives true. Since anybody can show his profile, it counts only if the game server knows of the other device, too.
bool LeaveForSecondSelf(const TankData& other);
