#include "game/shop/bank/CurrencyItem.h"

#include "engine/data/SceneClass.h"
#include "engine/sprites/BaseSprite.h"
#include "engine/sprites/TextMesh.h"
#include "game/foundation/tools/Format.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/gui/labels/PriceRenderer.h"
#include "game/gui/layout/Layout.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/link/catalogue/BravikProduct.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/link/texts/Localizer.h"
#include "game/options/MiscToolsNumbers.h"
#include "game/shop/bank/Bank.h"
#include "game/shop/lots/GameDataSales.h"
#include "game/shop/lots/OldPriceRenderer.h"
#include "game/shop/lots/SaleSticker.h"
#include "game/shop/offers/SpecialOffer.h"

SCENE_CLASS(CurrencyItem, BankLot, priceRenderer, saleSticker, mainSprite, horizontalLayouts, extraFreeCustomColor, objectsActivatedForGold,
            objectsActivatedForSilver)
SCENE_CLASS(CurrencyOfferItem, CurrencyItem)

using ProfileInfo::PriceCurrency;
static constexpr int LAST_PICTURE = 5;  // "gold_5"

bool CurrencyItem::IsDiscountLimitReached(PriceCurrency currency) {
    return currency == PriceCurrency::Gold ? ProfileInfo::IsGoldDiscountLimitReached : ProfileInfo::IsSilverDiscountLimitReached;
}

void CurrencyItem::Initialize(const std::vector<std::any>& parameters) {
    BankLot::Initialize(parameters);
    BankOffer = std::any_cast<std::optional<::BankOffer>>(parameters.at(1));
    order = std::clamp(std::any_cast<int>(parameters.at(2)), 0, LAST_PICTURE);
    if (BankOffer) RedrawWhenOffersEnd();
    UpdateElements();
}

void CurrencyItem::UpdateElements() {
    const ProfileInfo::Price& usual = BravikProduct->Price.value();
    const bool isGold = usual.currency == PriceCurrency::Gold;

    // 1. Show what it is and what it costs.
    BankLot::UpdateElements();
    mainSprite->picture = BravikProduct->SpriteName.empty() ? Format("{0}_{1}", usual.SpriteName(), order) : BravikProduct->SpriteName;
    MiscTools::SetObjectsActivity(objectsActivatedForGold, isGold);
    MiscTools::SetObjectsActivity(objectsActivatedForSilver, !isGold);

    // 2. Show what it gives. While any pack of its currency is on offer, the others hide their regular bonus, which would distract.
    const bool isOffered = BankOffer && BankOffer->Price && SpecialOffer::SpecialOfferIsActive() && !IsDiscountLimitReached(usual.currency);
    const bool isSaleGoing = isGold ? GameData::IsGoldSaleGoing() : GameData::IsSilverSaleGoing();
    const int bonus = BravikProduct->BonusPrice ? BravikProduct->BonusPrice->value : 0;
    priceRenderer->Price(isOffered ? *BankOffer->Price : usual);
    oldPriceRenderer->SetActive(isOffered);
    if (isOffered) {
        oldPriceRenderer->OldPrice({usual.value + bonus, usual.currency});
        SetSaleStickerText(BankOffer->Price->value - usual.value - bonus);
    } else {
        SetSaleStickerText(isSaleGoing ? 0 : bonus);
    }

    for (const auto& layout : horizontalLayouts)
        if (layout) layout->Align();
}

void CurrencyItem::SetSaleStickerText(int amount) {
    if (!saleSticker) return;
    saleSticker->SetActive(amount > 0);
    const auto& label = saleSticker->lblSaleText;
    const std::string colour = label && label->inlineStyling ? HelpTools::ToSprite2dColorFormatString(extraFreeCustomColor) : "";
    saleSticker->SetTextWithFormatString({MiscTools::GetCultureSpecificFormatOfNumber(amount), colour, Localizer::GetText("lblFree")});
}

void CurrencyOfferItem::OnClick() {
    Bank::GoToLot(Bank::CurrencyToTab(BravikProduct->Price->currency), BravikProduct->ID);
}
