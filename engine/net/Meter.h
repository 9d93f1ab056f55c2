#pragma once

#include <algorithm>

// How much somebody has used beyond what he may use all the time.
struct Meter {
    double excess = 0, at = 0;
    void Add(double amount, double perSecond, double now) {
        excess = std::max(0.0, excess - (now - at) * perSecond) + amount;
        at = now;
    }
};
