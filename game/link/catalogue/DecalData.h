#pragma once

#include "game/link/catalogue/BodykitData.h"
#include "game/link/profile/PurchasedPattern.h"

// A decal in the shop.
struct DecalData : BodykitData {
    static constexpr const char* shopPage = "DecalShop";  // where players try one on
    using BodykitData::BodykitData;

    ShopItemType Type() const override { return ShopItemType::Decal; }
    bool IsForVictoryDay() const;  // bots never wear it

    // Spare, like its only caller, VehicleUpgrades::SetDecalById.
    PurchasedDecal ToPurchased() const { return {id, lifetime}; }
};
