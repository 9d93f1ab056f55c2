#pragma once

#include <optional>
#include <string>

#include "engine/objects/Shared.h"
#include "game/link/catalogue/ShopItemType.h"
#include "game/link/profile/Price.h"

namespace Bravik {
struct DiscountInfo;
}

// Something that the hangar sells, as shops and offers see it.
struct IShopItemData {
    virtual ~IShopItemData() = default;
    virtual int Id() const = 0;
    virtual ShopItemType Type() const = 0;
    virtual bool LockCondition() const = 0;  // the player's level is too low; false for vehicles that they own
    virtual bool IsForVip() const = 0;
    virtual bool VipCondition() const = 0;  // true if it isn't for VIPs only, or if the player is one
    virtual bool IsHidden() const = 0;
    virtual bool IsComingSoon() const = 0;
    virtual int AvailabilityLevel() const = 0;
    virtual bool IsAvailableByLevel() const = 0;  // by the player's level alone
    virtual std::string Description() const = 0;
    virtual int Position() const = 0;
    virtual std::optional<ProfileInfo::Price> Price() = 0;  // none: it can't be bought
    virtual void SetDiscount(Shared<Bravik::DiscountInfo> discount) = 0;
    virtual bool HasActiveDiscount() const = 0;
    virtual std::optional<ProfileInfo::Price> DiscountedPrice() = 0;  // the normal price if there is no discount
};
