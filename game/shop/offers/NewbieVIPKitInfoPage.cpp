#include "game/shop/offers/NewbieVIPKitInfoPage.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"

SCENE_CLASS(NewbieVIPKitInfoPage, NewbieKitInfoPage, vipKitPriceLabels, lblOneTimeOfferVIP30DaysDetails)

void NewbieVIPKitInfoPage::UpdateElements() {
    ShowPrice(BankKits::VIPKit::PRODUCT_ID, vipKitPriceLabels, lblOneTimeOfferVIP30DaysDetails, "lblOneTimeOfferVIP30DaysDetails");
}
