#pragma once

// How much somebody may still do of a thing: so much at once, and then as much as has come back in the meantime. After a frame that
// took long, all that came during it arrives together, so that much more is allowed at once.
//     std::map<int, Allowance> corrections;  // by sender
//     if (!corrections[sender].Take({.atOnce = 1, .perSecond = 0.1})) return;
class Allowance {
public:
    struct Pace {
        double atOnce = 1, perSecond = 1;
    };

    bool Take(Pace pace, double amount = 1);  // false when that is more than is left. Then nothing is used up

private:
    double used = 0, usedAt = 0;  // what hadn't come back yet when something was last taken, and when that was
};
