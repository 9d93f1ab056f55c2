#pragma once

#include "game/link/catalogue/BodykitData.h"
#include "game/link/profile/PurchasedPattern.h"

// A camouflage in the shop.
struct PatternData : BodykitData {
    static constexpr const char* shopPage = "PatternShop";  // where players try one on
    using BodykitData::BodykitData;

    ShopItemType Type() const override { return ShopItemType::Pattern; }
    bool IsForHalloween() const;  // bots never wear it
    PurchasedPattern ToPurchased() const { return {id, lifetime}; }
};
