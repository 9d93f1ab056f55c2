#pragma once

// A range from which bots draw times, distances and speeds. Only the whole parts of its bounds count.
struct DelayRange {
    float min = 0, max = 0;

    float RandWithinRange() const;  // in tenths, below the maximum; the minimum when the maximum isn't above it

    // Spare: nothing calls these.
    float Min() const { return min; }
    float Max() const { return max; }
};
