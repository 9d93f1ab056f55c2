#pragma once

#include "game/shop/offers/NewbieKitInfoPage.h"

// Offers a month of VIP status, cheaper than it will ever be again.
class NewbieVIPKitInfoPage : public NewbieKitInfoPage {
public:
    std::vector<Ref<TextMesh>> vipKitPriceLabels;
    Ref<TextMesh> lblOneTimeOfferVIP30DaysDetails;

protected:
    void UpdateElements() override;
};
