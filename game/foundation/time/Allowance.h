#pragma once

// Limits how much somebody may do of something: `atOnce` in one go, refilled by `perSecond`. What others send during a long frame arrives
// together after it, so the refill of that frame's time is allowed on top.
//     std::map<int, Allowance> corrections;  // by sender
//     if (!corrections[sender].Take({.atOnce = 1, .perSecond = 0.1})) return;
class Allowance {
public:
    struct Pace {
        double atOnce = 1, perSecond = 1;
    };

    bool Take(Pace pace, double amount = 1);  // false if less is left, and then nothing is used up

private:
    double used = 0, usedAt = 0;  // how much of the allowance was used up right after the last successful Take, and the time of that Take
};
