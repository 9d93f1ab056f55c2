#pragma once

#include "engine/objects/Shared.h"
#include "game/shop/offers/ShopOfferItem.h"

class BaseSprite;
struct ConsumableKitInfo;

// A kit among the special offers; it leads to the kit's own page. Its datum is the Shared<ConsumableKitInfo>.
class ConsumableKitOfferItem : public ShopOfferItem {
public:
    Ref<BaseSprite> sprKit;

    Shared<::ConsumableKitInfo> ConsumableKitInfo;

    void Initialize(const std::vector<std::any>& parameters) override;
    void UpdateElements() override;
    std::string GetUniqId() const override;

    void WhenWoken() override;

protected:
    void GoToShop() override;
};
