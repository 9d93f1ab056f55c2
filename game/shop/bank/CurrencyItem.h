#pragma once

#include <optional>

#include "game/shop/bank/BankLot.h"
#include "game/shop/bank/BankOffer.h"

class BaseSprite;
class HorizontalLayout;
class PriceRenderer;
class SaleSticker;

// A pack of gold or silver. Its sticker tells what comes on top: by a running offer, else the pack's own bonus.
class CurrencyItem : public BankLot {
public:
    Ref<PriceRenderer> priceRenderer;  // what it gives
    Ref<SaleSticker> saleSticker;      // may be missing. Its formatString gets the amount, a colour code and the word "free"
    Ref<BaseSprite> mainSprite;
    std::vector<Ref<HorizontalLayout>> horizontalLayouts;
    Colour extraFreeCustomColor;
    std::vector<Ref<SceneObject>> objectsActivatedForGold, objectsActivatedForSilver;
    std::optional<::BankOffer> BankOffer;

    // The player has taken as many of this sale's offers for that currency as one may.
    static bool IsDiscountLimitReached(ProfileInfo::PriceCurrency currency);

    // The product, which must have a Price; its std::optional<BankOffer>; its place in the list.
    void Initialize(const std::vector<std::any>& parameters) override;
    void UpdateElements() override;

private:
    void SetSaleStickerText(int amount);  // hides it when there is nothing on top

    int order = 0;
};

// The same among the special offers: it leads to its pack in the bank.
class CurrencyOfferItem : public CurrencyItem {
protected:
    void OnClick() override;
};
