#pragma once

#include "game/link/catalogue/IShopItemData.h"

class JsonPrefs;

// What all entries of the game server's catalogues have in common. Bravik::Entity is something else: a reward.
struct EntityData : IShopItemData {
    EntityData() = default;
    explicit EntityData(const JsonPrefs& prefs);

    int id = 0;
    int availabilityLevel = 0;
    bool isHidden = false, isVip = false, isComingSoon = false;
    std::optional<ProfileInfo::Price> price;
    int position = 0;  // orders the shop's list
    Shared<Bravik::DiscountInfo> discount;

    int Id() const final { return id; }
    bool LockCondition() const override;
    bool IsForVip() const final { return isVip; }
    bool VipCondition() const final;
    bool IsHidden() const final { return isHidden; }
    bool IsComingSoon() const final { return isComingSoon; }
    int AvailabilityLevel() const final { return availabilityLevel; }
    bool IsAvailableByLevel() const final;
    std::string Description() const override { return {}; }
    int Position() const final { return position; }
    std::optional<ProfileInfo::Price> Price() override { return price; }
    void SetDiscount(Shared<Bravik::DiscountInfo> value) final { discount = std::move(value); }
    bool HasActiveDiscount() const final;
    std::optional<ProfileInfo::Price> DiscountedPrice() final;

    int DiscountVal() const;  // in percent, even if the discount has ended
    const Shared<Bravik::DiscountInfo>& Discount() const { return discount; }
};
