#include "game/link/networks/SocialPrice.h"

#include "game/foundation/tools/Format.h"

static const char* PatternOf(SocialCurrency currency) {
    switch (currency) {
        case SocialCurrency::Mailik:
            return "{0} мэйликов";
        case SocialCurrency::Ok:
            return "{0} ОК";
        case SocialCurrency::Vote:
            return "{0} голосов";
        case SocialCurrency::Dollar:
            return "${0}";
    }
    return "{0}";
}

SocialPrice::SocialPrice(float value, SocialCurrency currency)
    : PriceString(Format(PatternOf(currency), value)), Value(value), Currency(currency) {}
