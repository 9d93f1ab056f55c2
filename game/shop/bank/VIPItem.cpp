#include "game/shop/bank/VIPItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/time/Clock.h"
#include "game/foundation/tools/Format.h"
#include "game/gui/layout/Layout.h"
#include "game/link/catalogue/BravikProduct.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/texts/Localizer.h"
#include "game/shop/bank/Bank.h"
#include "game/shop/lots/GameDataSales.h"
#include "game/shop/lots/OldPriceRenderer.h"
#include "game/shop/offers/SpecialOffer.h"

SCENE_CLASS(VIPItem, BankLot, expirationLable, durationAligner, customDaySprite)
SCENE_CLASS(VIPOfferItem, VIPItem)

void VIPItem::Initialize(const std::vector<std::any>& parameters) {
    BankLot::Initialize(parameters);
    const auto offer = std::ranges::find(GameData::vipOffers, BravikProduct->ID, &::VIPOffer::ID);
    VIPOffer = offer == GameData::vipOffers.end() ? std::nullopt : std::optional(*offer);
    if (VIPOffer) RedrawWhenOffersEnd();
    UpdateElements();
}

void VIPItem::WhenEnabled() {
    if (BravikProduct) UpdateElements();
}

void VIPItem::UpdateElements() {
    const long long days = BravikProduct->VIPSeconds / Clock::DAY_SECONDS;
    BankLot::UpdateElements();
    localizedPrice->object.name = Format("lblBuyVip{0}", days);  // so that each lot's label can be found by its name
    if (customDaySprite) customDaySprite->picture = BravikProduct->SpriteName.empty() ? Format("vip_{0}", days) : BravikProduct->SpriteName;

    const std::string usual = Localizer::GetText(Format("lblVipOfferTime{0}", days));
    // In each sale, a player can use only a limited number of these offers.
    const bool isOffered = VIPOffer && SpecialOffer::SpecialOfferIsActive() && !ProfileInfo::IsVIPDiscountLimitReached;
    // Normally "7 days". During an offer just "10", with the old "7 days" crossed out next to it.
    expirationLable->text = isOffered ? std::to_string(days + VIPOffer->DurationDiff) : usual;
    oldPriceRenderer->SetActive(isOffered);
    if (isOffered) oldPriceRenderer->OldPriceAmount(usual);
    durationAligner->Align();
}

void VIPOfferItem::OnClick() {
    Bank::GoToLot(Bank::Tab::Vip, BravikProduct->ID);
}
