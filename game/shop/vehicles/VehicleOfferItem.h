#pragma once

#include "engine/objects/Shared.h"
#include "game/shop/offers/ShopOfferItem.h"

class BaseSprite;
struct VehicleInfo;

// A vehicle on sale among the special offers. Its button leads to it in the shop.
class VehicleOfferItem : public ShopOfferItem {
public:
    Ref<BaseSprite> sprVehicle;
    Shared<::VehicleInfo> VehicleInfo;

    void Initialize(const std::vector<std::any>& parameters) override;  // a Shared<VehicleInfo>
    std::string GetUniqId() const override;
    void UpdateElements() override;

protected:
    void GoToShop() override;
};
