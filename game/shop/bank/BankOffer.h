#pragma once

#include <optional>
#include <string>

#include "game/link/profile/Price.h"

class JsonPrefs;

// More money for the price of a product, while the offers run.
struct BankOffer {
    BankOffer() = default;
    explicit BankOffer(const JsonPrefs& prefs);

    std::string ID;                           // of the product
    std::optional<ProfileInfo::Price> Price;  // the money that the product then brings, all told; without it there is no offer
};
