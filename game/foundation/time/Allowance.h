#pragma once

// How much somebody may still do of a thing: `atOnce`, which comes back by `perSecond` once it is used. What others send during a long
// frame arrives together after it, so what comes back in the time of that frame is allowed on top.
//     std::map<int, Allowance> corrections;  // by sender
//     if (!corrections[sender].Take({.atOnce = 1, .perSecond = 0.1})) return;
class Allowance {
public:
    struct Pace {
        double atOnce = 1, perSecond = 1;
    };

    bool Take(Pace pace, double amount = 1);  // false, and nothing is used up, when less is left

private:
    double used = 0, usedAt = 0;  // what was missing right after the last Take that succeeded, and the time of that Take
};
