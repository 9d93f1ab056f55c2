#pragma once

#include <optional>
#include <string>

#include "engine/objects/Shared.h"
#include "game/link/profile/Price.h"
#include "game/shop/lots/ShopItemType.h"

namespace Bravik {
struct DiscountInfo;
}

// Something on sale, as shops and offers see it.
struct IShopItemData {
    virtual ~IShopItemData() = default;
    virtual int Id() = 0;
    virtual ShopItemType Type() = 0;
    virtual bool LockCondition() = 0;  // the player's level is too low; a vehicle that he owns is open all the same
    virtual bool IsForVip() = 0;
    virtual bool VipCondition() = 0;  // it isn't for VIPs only, or the player is one
    virtual bool IsHidden() = 0;
    virtual bool IsComingSoon() = 0;
    virtual int AvailabilityLevel() = 0;
    virtual bool IsAvailableByLevel() = 0;  // by his level alone
    virtual std::string Description() = 0;
    virtual int Position() = 0;
    virtual std::optional<ProfileInfo::Price> Price() = 0;
    virtual void SetDiscount(Shared<Bravik::DiscountInfo> discount) = 0;
    virtual bool HasActiveDiscount() = 0;
    virtual std::optional<ProfileInfo::Price> DiscountedPrice() = 0;  // the plain one without a discount
};
