#pragma once

#include "engine/objects/Shared.h"
#include "game/shop/offers/ShopOfferItem.h"

class BaseSprite;
struct ConsumableKitInfo;

// A kit on the page of special offers. It leads to the kit's own page. The cell's data is the Shared<ConsumableKitInfo>.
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
