#pragma once

#include "game/hangar/pages/HangarPage.h"

class Factory;

// All that is on sale, in one row: the shops' offers at once, those for real money when the store is ready. When the sale ends, the page
// removes itself.
class SpecialOffersPage : public HangarPage {
public:
    static constexpr const char* PAGE = "SpecialOffersPage";

    Ref<Factory> factory;
    // Each bears the card of its shop and a SpecialOffer.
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
