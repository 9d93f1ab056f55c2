#pragma once

// Stand-in: the window that sells fuel, which also counts the time until the tank is full.
struct RefillGasTank {
    static int RefillSecondsRemainingFull() { return 0; }
};
