#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/base/Enum.h"
#include "engine/platform/Billing.h"
#include "game/link/profile/Price.h"
#include "game/shop/bank/Store.h"

class JsonPrefs;

// Something that is sold for real money.
struct BravikProduct {
    INNER_ENUM(ProductType, Silver, Gold, Vip, Kit)
    using BillingType = Billing::ProductType;

    BravikProduct() = default;
    explicit BravikProduct(const JsonPrefs& prefs);

    std::string ID;
    int IDInt = 0;
    ProductType Type = ProductType::Silver;
    std::string Title;
    std::string SpriteName;                // empty: the usual picture of its type
    std::map<Store, std::string> Aliases;  // what the stores call it
    BillingType IAPProductType = BillingType::Consumable;
    int VIPSeconds = 0;
    std::optional<ProfileInfo::Price> Price;       // what the player gets
    std::optional<ProfileInfo::Price> BonusPrice;  // on top
    bool ShowBonusPrice = false;
    double CostForPlayer = 0;                // in `Currency`, where the store tells no price
    std::string Currency;                    // "EUR"
    bool IsActive = false;                   // on offer now
    bool Animated = false, ForCash = false;  // read, but not used, like IDInt
};
