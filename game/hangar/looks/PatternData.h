#pragma once

#include "game/hangar/looks/BodykitData.h"
#include "game/link/profile/PurchasedPattern.h"

// A camouflage in the shop.
struct PatternData : BodykitData {
    using BodykitData::BodykitData;
    static constexpr int HALOWEEN_CAMO_ID_NG = 16;

    ShopItemType Type() const override { return ShopItemType::Pattern; }
    bool IsForHalloween() const;
    PurchasedPattern ToPurchased() const { return {id, lifetime}; }
};
