#pragma once

#include <string>

#include "engine/base/Enum.h"

ENUM(SocialCurrency, Mailik, Ok, Vote, Dollar)

// An amount in a social network's own currency.
struct SocialPrice {
    SocialPrice(float value, SocialCurrency currency);

    std::string PriceString;  // "30 голосов", "$1"
    float Value;
    SocialCurrency Currency;
};

// An item in a social network's store.
struct SocialGoods {
    std::string id, name;
    SocialPrice price;
};
