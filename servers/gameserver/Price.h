#pragma once

// Of gold, silver or experience. No sum that a request can bring about runs over.
using Amount = long long;

struct Price {
    bool gold = false;  // otherwise silver
    Amount amount = 0;
};
