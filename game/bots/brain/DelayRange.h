#pragma once

// A range from which bots draw random times, distances and speeds. Fractions of its bounds are ignored.
struct DelayRange {
    float min = 0, max = 0;

    float RandWithinRange() const;  // in tenths, below the maximum; the minimum if the maximum isn't higher

    // Spare: nothing calls these.
    float Min() const { return min; }
    float Max() const { return max; }
};
