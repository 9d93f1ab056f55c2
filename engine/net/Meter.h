#pragma once

#include <algorithm>

// How much somebody has used beyond what he may use all the time.
struct Meter {
    double excess = 0, at = 0;
    void Add(double amount, double perSecond, double now) {
        excess = std::max(0.0, excess - (now - at) * perSecond) + amount;
        at = now;
    }

    // False: it would be more than `most` beyond that. What is refused uses up nothing.
    bool Take(double amount, double perSecond, double most, double now) {
        Meter next = *this;
        next.Add(amount, perSecond, now);
        if (next.excess > most) return false;
        *this = next;
        return true;
    }
};
