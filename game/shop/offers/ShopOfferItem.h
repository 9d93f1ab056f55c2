#pragma once

#include "game/gui/lists/SizedCell.h"

class ClickableItem;
class OldPriceRenderer;
class PriceRenderer;
class TextMesh;
struct IShopItemData;

// Base of the cards on which the shops show what is on sale among the special offers. The button leads to where it is sold.
class ShopOfferItem : public SizedCell {
public:
    Ref<ClickableItem> btnBuy;
    Ref<PriceRenderer> priceRenderer;
    Ref<OldPriceRenderer> oldPriceRenderer;
    Ref<TextMesh> info;

    void WhenWoken() override;

protected:
    virtual void GoToShop() = 0;
    void ShowPrices(IShopItemData& offered);  // none at all when it has no price

private:
    void Tapped();
};
