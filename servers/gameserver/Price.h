#pragma once

struct Price {
    bool gold = false;  // otherwise silver
    int amount = 0;
};
