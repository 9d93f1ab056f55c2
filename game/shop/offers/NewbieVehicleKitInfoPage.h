#pragma once

#include "game/shop/offers/NewbieKitInfoPage.h"

class BaseSprite;
class SpriteFromRes;

// A vehicle with its camouflage and decal. Of what the kit doesn't hold, the parent of the label is hidden.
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
