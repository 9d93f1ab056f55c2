#pragma once

#include "game/link/profile/Price.h"

// A price as catalogues and rewards store it. Use ToPrice to show it, to pay it, or to compare it with the player's money.
struct SimplePrice {
    ProfileInfo::PriceCurrency currency = ProfileInfo::PriceCurrency::Silver;
    int value = 0;

    static SimplePrice FromDictionary(const Json& dict);  // 0 silver if there is none
    ProfileInfo::Price ToPrice() const { return {value, currency}; }
    bool operator==(const SimplePrice&) const = default;
};
