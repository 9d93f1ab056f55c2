#pragma once

#include <string>

#include "engine/base/Enum.h"

ENUM(SocialCurrency, Mailik, Ok, Vote, Dollar)

// An amount of a social network's own money.
struct SocialPrice {
    SocialPrice(float value, SocialCurrency currency);

    std::string PriceString;  // "30 голосов", "$1"
    float Value;
    SocialCurrency Currency;
};

// What a social network's store sells.
struct SocialGoods {
    std::string id, name;
    SocialPrice price;
};
