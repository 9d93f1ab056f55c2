#include "game/shop/offers/NewbieGoldKitInfoPage.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "game/link/texts/Localizer.h"

SCENE_CLASS(NewbieGoldKitInfoPage, NewbieKitInfoPage, goldKitPriceLabels, lblOneTimeOfferGoldSubscriptionDetails,
            lblOneTimeOfferGoldSubscriptionDetails1, lblOneTimeOfferGoldSubscriptionDetails2,
            lblOneTimeOfferGoldSubscriptionDetailsAwardAmount)

void NewbieGoldKitInfoPage::UpdateElements() {
    const std::string key = "lblOneTimeOfferGoldSubscriptionDetails";
    ShowPrice(BankKits::GoldKit::PRODUCT_ID, goldKitPriceLabels, lblOneTimeOfferGoldSubscriptionDetails, key);
    const auto* kit = KitAs<BankKits::GoldKit>();
    if (!kit) return;
    lblOneTimeOfferGoldSubscriptionDetailsAwardAmount->text = std::to_string(kit->DisplayedAmount);  // for all days together
    lblOneTimeOfferGoldSubscriptionDetails1->text = Localizer::GetText(key + "_1", {std::to_string(GOLD_KIT_INAPP_CURRENCY_VAL)});
    lblOneTimeOfferGoldSubscriptionDetails2->text = Localizer::GetText(key + "_2", {std::to_string(kit->DailyReward)});
}
