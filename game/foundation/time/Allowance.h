#pragma once

// How much somebody may still do of a thing: so much at once, and then as much as has come back in the meantime. What arrives
// after a frame that took long has come over all that time, and counts so.
//     std::map<int, Allowance> corrections;  // by sender
//     if (!corrections[sender].Take({.atOnce = 1, .perSecond = 0.1})) return;
class Allowance {
public:
    struct Pace {
        double atOnce = 1, perSecond = 1;
    };

    bool Take(Pace pace, double amount = 1);  // false when that is more than is left. Then nothing is used up

private:
    double used = 0, usedAt = 0;  // how much was missing then
};
