#pragma once

#include "game/shop/offers/NewbieKitInfoPage.h"

// Offers a new player some gold at once, and more on each day that follows.
class NewbieGoldKitInfoPage : public NewbieKitInfoPage {
public:
    static constexpr int GOLD_KIT_INAPP_CURRENCY_VAL = 100;  // comes at once: the game server's catalogue must say the same

    std::vector<Ref<TextMesh>> goldKitPriceLabels;
    Ref<TextMesh> lblOneTimeOfferGoldSubscriptionDetails, lblOneTimeOfferGoldSubscriptionDetails1, lblOneTimeOfferGoldSubscriptionDetails2,
        lblOneTimeOfferGoldSubscriptionDetailsAwardAmount;

protected:
    void UpdateElements() override;
};
