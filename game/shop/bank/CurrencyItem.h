#pragma once

#include <optional>

#include "game/shop/bank/BankLot.h"
#include "game/shop/bank/BankOffer.h"

class BaseSprite;
class HorizontalLayout;
class PriceRenderer;
class SaleSticker;

// A pack of gold or silver. Its sticker shows how much comes on top: from a current offer, otherwise the pack's own bonus.
class CurrencyItem : public BankLot {
public:
    Ref<PriceRenderer> priceRenderer;  // what it gives
    Ref<SaleSticker> saleSticker;      // optional. Its formatString gets the amount, a colour code and the word "free"
    Ref<BaseSprite> mainSprite;
    std::vector<Ref<HorizontalLayout>> horizontalLayouts;
    Colour extraFreeCustomColor;
    std::vector<Ref<SceneObject>> objectsActivatedForGold, objectsActivatedForSilver;
    std::optional<::BankOffer> BankOffer;

    // Whether the player has used up this sale's offers for that currency.
    static bool IsDiscountLimitReached(ProfileInfo::PriceCurrency currency);

    // Takes the product, which must have a Price, its std::optional<BankOffer>, and its index in the list.
    void Initialize(const std::vector<std::any>& parameters) override;
    void UpdateElements() override;

private:
    void SetSaleStickerText(int amount);  // 0 hides it

    int order = 0;
};

// The same on the page of special offers, where it leads to its pack in the bank.
class CurrencyOfferItem : public CurrencyItem {
protected:
    void OnClick() override;
};
