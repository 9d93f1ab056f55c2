#pragma once

#include <optional>
#include <string>

#include "game/link/profile/Price.h"

class JsonPrefs;

// A limited offer: more money for the price of a product.
struct BankOffer {
    BankOffer() = default;
    explicit BankOffer(const JsonPrefs& prefs);

    std::string ID;                           // of the product
    std::optional<ProfileInfo::Price> Price;  // all the money that the product then gives; without it, there is no offer
};
