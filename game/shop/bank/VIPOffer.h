#pragma once

#include <string>

class JsonPrefs;

// More days for the price of a VIP product, while the offers run.
struct VIPOffer {
    VIPOffer() = default;
    explicit VIPOffer(const JsonPrefs& prefs);

    std::string ID;        // of the product
    int DurationDiff = 0;  // days on top
};
