#pragma once

#include "game/hangar/pages/HangarPage.h"

class Factory;

// All that is on sale, in one row; the store's offers once that is ready. It is gone from this hangar when the sale ends.
class SpecialOffersPage : public HangarPage {
public:
    static constexpr const char* PAGE = "SpecialOffersPage";

    Ref<Factory> factory;
    // Each bears the card of its shop and a SpecialOffer.
    Ref<SceneObject> bankOfferTemplate, vipOfferTemplate, vehicleOfferTemplate, decalOfferTemplate, patternOfferTemplate,
        consumableKitOfferTemplate;

protected:
    void Init() override;
    void Destroy() override;

private:
    void CreateOrUpdateItems();
    void AddStoreOffers();
    void AddShopOffers();
    void OffersEndTimeHandler();
};
