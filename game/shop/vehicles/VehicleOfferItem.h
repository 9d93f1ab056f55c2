#pragma once

#include "engine/objects/Shared.h"
#include "game/shop/offers/ShopOfferItem.h"

class BaseSprite;
struct VehicleInfo;

// A discounted vehicle on the page of special offers. Its button leads to the vehicle in the shop.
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
