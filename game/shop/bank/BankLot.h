#pragma once

#include "engine/objects/Shared.h"
#include "game/shop/bank/PurchasableItem.h"

class ClickableItem;
class OldPriceRenderer;
class TextMesh;
struct BravikProduct;

// Base of the packs of money and of VIP days: a product of the store, with its price on the button that buys it.
class BankLot : public PurchasableItem {
public:
    Ref<TextMesh> localizedPrice;
    Ref<OldPriceRenderer> oldPriceRenderer;  // during an offer that gives more for the price: what the product normally gives
    Ref<ClickableItem> btnBuy;
    Shared<::BravikProduct> BravikProduct;

    std::string BravikProductID() const override;
    void Initialize(const std::vector<std::any>& parameters) override;  // the first is the Shared<BravikProduct>
    std::string GetUniqId() const override { return BravikProductID(); }
    void UpdateElements() override;

    void WhenWoken() override;

protected:
    virtual void OnClick();
    void RedrawWhenOffersEnd();

private:
    void Tapped();
    void OffersEndTimeHandler() { UpdateElements(); }
};
