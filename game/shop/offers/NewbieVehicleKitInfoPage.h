#pragma once

#include "game/shop/offers/NewbieKitInfoPage.h"

class BaseSprite;

// A vehicle with its camouflage and decal. Of what the kit doesn't hold, the parent of the label is hidden.
class NewbieVehicleKitInfoPage : public NewbieKitInfoPage {
public:
    std::vector<Ref<TextMesh>> vehicleKitPriceLabels;
    Ref<TextMesh> lblOneTimeOfferStarterPackDetails;
    Ref<TextMesh> vehicleKitDetails_Vehicle, vehicleKitDetails_PatternStats, vehicleKitDetails_DecalStats;
    Ref<BaseSprite> vehicleKitDetails_VehicleImage, vehicleKitDetails_PatternImage, vehicleKitDetails_DecalImage;

protected:
    void UpdateElements() override;
};
