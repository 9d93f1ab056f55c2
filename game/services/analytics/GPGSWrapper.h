#pragma once

// Reports to the phone's game service how much silver and gold the player gains and spends.
namespace GPGSWrapper {
void LogBalanceChange(int silver, int gold);  // the new totals
}
