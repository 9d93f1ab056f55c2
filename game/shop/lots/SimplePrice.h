#pragma once

#include "game/link/profile/Price.h"

// A price as catalogues and rewards have it. To compare, show and pay it, take ToPrice.
struct SimplePrice {
    ProfileInfo::PriceCurrency currency = ProfileInfo::PriceCurrency::Silver;
    int value = 0;

    static SimplePrice FromDictionary(const Json& dict);  // without one: 0 silver
    ProfileInfo::Price ToPrice() const { return {value, currency}; }
    bool operator==(const SimplePrice&) const = default;
};
