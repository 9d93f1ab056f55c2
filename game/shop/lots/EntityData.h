/*
 * Keeps the data that catalogue entries share and answers most of IShopItemData from it. Derived
 * entries can still replace LockCondition, Description and Price, while the other answers given
 * here are final. Type() stays abstract, so each concrete entry has to name its kind.
 */
#pragma once

#include "game/shop/lots/IShopItemData.h"

class JsonPrefs;

// What all entries of the game server's catalogues have in common.
struct EntityData : IShopItemData {
    EntityData() = default;
    explicit EntityData(const JsonPrefs& prefs);

    int id = 0;
    int availabilityLevel = 0;
    bool isHidden = false, isVip = false, isComingSoon = false;
    std::optional<ProfileInfo::Price> price;
    int position = 0;
    Shared<Bravik::DiscountInfo> discount;

    int Id() final { return id; }
    bool LockCondition() override;
    bool IsForVip() final { return isVip; }
    bool VipCondition() final;
    bool IsHidden() final { return isHidden; }
    bool IsComingSoon() final { return isComingSoon; }
    int AvailabilityLevel() final { return availabilityLevel; }
    bool IsAvailableByLevel() final;
    std::string Description() override { return {}; }
    int Position() final { return position; }
    std::optional<ProfileInfo::Price> Price() override { return price; }
    // Replaces any earlier discount; an empty pointer removes it.
    void SetDiscount(Shared<Bravik::DiscountInfo> value) final { discount = std::move(value); }
    bool HasActiveDiscount() final;
    std::optional<ProfileInfo::Price> DiscountedPrice() final;

    // Ask HasActiveDiscount() first if only a running discount should count.
    int DiscountVal();  // percent, also of a discount that is over
    const Shared<Bravik::DiscountInfo>& Discount() { return discount; }
};
