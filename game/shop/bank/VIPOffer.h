#pragma once

#include <string>

class JsonPrefs;

// A limited offer: more days for the price of a VIP product.
struct VIPOffer {
    VIPOffer() = default;
    explicit VIPOffer(const JsonPrefs& prefs);

    std::string ID;        // of the product
    int DurationDiff = 0;  // extra days
};
