#pragma once

#include <algorithm>

// A leaky bucket: what somebody uses fills it, and `perSecond` runs out all the time.
struct Meter {
    double excess = 0, at = 0;  // what was in it after the last use, and when that was

    void Add(double amount, double perSecond, double now) {
        excess = std::max(0.0, excess - (now - at) * perSecond) + amount;
        at = now;
    }

    // Adds only what leaves no more than `most` in it. False: it would be more, and nothing was added.
    bool Take(double amount, double perSecond, double most, double now) {
        Meter next = *this;
        next.Add(amount, perSecond, now);
        if (next.excess > most) return false;
        *this = next;
        return true;
    }
};
