#pragma once

#include "game/gui/pages/HangarPage.h"

class Factory;

// Everything on sale, in one row. The shops' offers are shown at once, those for real money when the store is ready. The page removes
// itself when the sale ends.
class SpecialOffersPage : public HangarPage {
public:
    static constexpr const char* PAGE = "SpecialOffersPage";

    Ref<Factory> factory;
    // Each template has the card of its shop and a SpecialOffer.
    Ref<SceneObject> bankOfferTemplate, vipOfferTemplate, vehicleOfferTemplate, decalOfferTemplate, patternOfferTemplate,
        consumableKitOfferTemplate;

protected:
    void Init() override;

private:
    void CreateOrUpdateItems();
    void AddStoreOffers();
    void AddShopOffers();
    void OffersEndTimeHandler();
};
