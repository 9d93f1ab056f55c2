#pragma once

#include "game/gui/lists/SizedCell.h"

class ClickableItem;
class OldPriceRenderer;
class PriceRenderer;
class TextMesh;
struct IShopItemData;

// Base of the cards on the page of special offers, except those for real money. The button leads to where the item is sold.
class ShopOfferItem : public SizedCell {
public:
    Ref<ClickableItem> btnBuy;
    Ref<PriceRenderer> priceRenderer;
    Ref<OldPriceRenderer> oldPriceRenderer;
    Ref<TextMesh> info;

    void WhenWoken() override;

protected:
    virtual void GoToShop() = 0;
    void ShowPrices(IShopItemData& offered);  // the old and the new one; hides both if `offered` has no price

private:
    void Tapped();
};
