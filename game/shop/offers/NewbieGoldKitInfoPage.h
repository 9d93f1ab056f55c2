#pragma once

#include "game/shop/offers/NewbieKitInfoPage.h"

// Offers new players some gold at once, and more on each of the following days.
class NewbieGoldKitInfoPage : public NewbieKitInfoPage {
public:
    static constexpr int GOLD_KIT_INAPP_CURRENCY_VAL = 100;  // given at once; must match the game server's catalogue

    std::vector<Ref<TextMesh>> goldKitPriceLabels;
    Ref<TextMesh> lblOneTimeOfferGoldSubscriptionDetails, lblOneTimeOfferGoldSubscriptionDetails1, lblOneTimeOfferGoldSubscriptionDetails2,
        lblOneTimeOfferGoldSubscriptionDetailsAwardAmount;

protected:
    void UpdateElements() override;
};
