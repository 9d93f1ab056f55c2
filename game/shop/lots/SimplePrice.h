#pragma once

#include "game/link/profile/Price.h"

// A price that is always there.
struct SimplePrice {
    ProfileInfo::PriceCurrency currency = ProfileInfo::PriceCurrency::Silver;
    int value = 0;

    static SimplePrice FromDictionary(const Json& dict);  // without one: 0 silver
    ProfileInfo::Price ToPrice() const { return {value, currency}; }
    bool operator==(const SimplePrice&) const = default;
};
