#pragma once

#include <algorithm>

// A leaky bucket: each use fills it, and `perSecond` drains it all the time.
struct Meter {
    double excess = 0, at = 0;  // the level after the last use, and the time of that use

    void Add(double amount, double perSecond, double now) {
        excess = std::max(0.0, excess - (now - at) * perSecond) + amount;
        at = now;
    }

    // Adds the amount unless the bucket would then hold more than `most`. Returns whether it was added.
    bool Take(double amount, double perSecond, double most, double now) {
        Meter next = *this;
        next.Add(amount, perSecond, now);
        if (next.excess > most) return false;
        *this = next;
        return true;
    }
};
