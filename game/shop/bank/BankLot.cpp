#include "game/shop/bank/BankLot.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/TextMesh.h"
#include "engine/widgets/ClickableItem.h"
#include "game/link/catalogue/BravikProduct.h"
#include "game/options/BravikTimer.h"
#include "game/services/store/IAPManager.h"
#include "game/shop/bank/PriceLocalizationAgent.h"
#include "game/shop/lots/GameDataSales.h"
#include "game/shop/lots/OldPriceRenderer.h"
#include "game/shop/offers/SpecialOffer.h"

SCENE_CLASS(BankLot, PurchasableItem, localizedPrice, oldPriceRenderer, btnBuy)

void BankLot::WhenWoken() {
    btnBuy->OnClick += {this, &BankLot::Tapped};
}

void BankLot::Initialize(const std::vector<std::any>& parameters) {
    BravikProduct = std::any_cast<Shared<::BravikProduct>>(parameters.at(0));
    object.name = BravikProduct->ID;
}

void BankLot::RedrawWhenOffersEnd() {
    const Handler<> redraw{this, &BankLot::OffersEndTimeHandler};
    BravikTimer::Unsubscribe(redraw);  // a lot may be initialised again
    if (SpecialOffer::SpecialOfferIsActive()) BravikTimer::Subscribe(GameData::offersEndTime, redraw);
}

void BankLot::UpdateElements() {
    localizedPrice->text = PriceLocalizationAgent::GetLocalizedString(BravikProduct->ID);
}

std::string BankLot::BravikProductID() const {
    return BravikProduct->ID;
}

void BankLot::Tapped() {
    if (!IsSwiped()) OnClick();
}

void BankLot::OnClick() {
    IAPManager::BuyProductId(this);
}
