#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/platform/Billing.h"
#include "game/link/catalogue/Store.h"
#include "game/link/profile/Price.h"
#include "rules/CatalogueTypes.h"

class JsonPrefs;

// A product that is sold for real money.
struct BravikProduct {
    using ProductType = ::ProductType;
    using BillingType = Billing::ProductType;

    BravikProduct() = default;
    explicit BravikProduct(const JsonPrefs& prefs);

    std::string ID;
    int IDInt = 0;
    ProductType Type = ProductType::Silver;
    std::string Title;
    std::string SpriteName;                // empty: the default picture of its type
    std::map<Store, std::string> Aliases;  // its ids in the stores
    BillingType IAPProductType = BillingType::Consumable;
    int VIPSeconds = 0;
    std::optional<ProfileInfo::Price> Price;       // what the player gets
    std::optional<ProfileInfo::Price> BonusPrice;  // extra money on top
    bool ShowBonusPrice = false;
    double CostForPlayer = 0;                // in `Currency`, for when the store gives no price
    std::string Currency;                    // "EUR"
    bool IsActive = false;                   // on offer now
    bool Animated = false, ForCash = false;  // spare: nothing uses them, nor IDInt
};
