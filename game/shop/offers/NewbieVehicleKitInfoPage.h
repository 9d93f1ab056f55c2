#pragma once

#include "game/shop/offers/NewbieKitInfoPage.h"

class BaseSprite;
class SpriteFromRes;

// Offers a vehicle with a camouflage and a decal. If the kit lacks one of the three, the parent of its label is hidden.
class NewbieVehicleKitInfoPage : public NewbieKitInfoPage {
public:
    std::vector<Ref<TextMesh>> vehicleKitPriceLabels;
    Ref<TextMesh> lblOneTimeOfferStarterPackDetails;
    Ref<TextMesh> vehicleKitDetails_Vehicle, vehicleKitDetails_PatternStats, vehicleKitDetails_DecalStats;
    Ref<SpriteFromRes> vehicleKitDetails_VehicleImage;
    Ref<BaseSprite> vehicleKitDetails_PatternImage, vehicleKitDetails_DecalImage;

protected:
    void UpdateElements() override;
};
