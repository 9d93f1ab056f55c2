#pragma once

#include "game/link/profile/Price.h"

// A price as catalogues and rewards have it. To show it, pay it or compare it with what the player has, take ToPrice.
struct SimplePrice {
    ProfileInfo::PriceCurrency currency = ProfileInfo::PriceCurrency::Silver;
    int value = 0;

    static SimplePrice FromDictionary(const Json& dict);  // without one: 0 silver
    ProfileInfo::Price ToPrice() const { return {value, currency}; }
    bool operator==(const SimplePrice&) const = default;
};
