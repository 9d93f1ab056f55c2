#pragma once

#include <optional>
#include <string>

#include "engine/base/Enum.h"
#include "engine/math/Vec.h"
#include "game/foundation/tools/Json.h"

namespace ProfileInfo {
ENUM(PriceCurrency, Silver, Gold)

// An amount of one currency. Something that may have no price has a std::optional<Price>, and can't be bought without one.
struct Price {
    int value = 0;
    PriceCurrency currency = PriceCurrency::Silver;

    Price() = default;
    Price(int value, PriceCurrency currency) : value(value), currency(currency) {}
    static Price Gold(int value) { return {value, PriceCurrency::Gold}; }
    static Price Silver(int value) { return {value, PriceCurrency::Silver}; }

    static Price FromDictionary(const Json& dict);  // 0 silver if it has none
    Json ToDictionary() const;

    std::string ToString() const;
    std::string LocalizedValue() const;  // "1,000"
    std::string SpriteName() const;      // "silver"
    Colour MoneySpecificColor() const;
    std::string GetBankSpriteByPriceRange() const;
    bool PlayerHasThisMoney() const;

    bool operator==(const Price&) const = default;
};

// There is a price, and it isn't 0.
inline bool IsAny(const std::optional<Price>& price) {
    return price && price->value != 0;
}
}
