#pragma once

#include "engine/platform/Billing.h"
#include "game/hangar/pages/HangarPage.h"
#include "game/shop/bank/BankKits.h"
#include "game/shop/bank/IPurchasableItem.h"

class ClickableItem;
class TextMesh;
struct IAPPayment;

// Base of the pages that describe a kit and sell it. However the purchase ends, the page leads back to where the player came from.
class NewbieKitInfoPage : public HangarPage, public IPurchasableItem {
public:
    Ref<WaitingIndicatorBase> waitingIndicator;
    Ref<ClickableItem> btnBuy;

    std::string BravikProductID() const override { return NewbieKit->ID; }
    Ref<WaitingIndicatorBase> WaitingIndicator() const override { return waitingIndicator; }

protected:
    void Create() override;
    void Show() override;
    virtual void UpdateElements() {}  // only while the page is shown

    // Writes the product's price into each of `priceLabels`, and into `details` the text of `detailsKey`, which names the price.
    static void ShowPrice(const std::string& productId, const std::vector<Ref<TextMesh>>& priceLabels, const Ref<TextMesh>& details,
                          const std::string& detailsKey);
    template <class Kit>
    const Kit* KitAs() const {
        return NewbieKit ? NewbieKit->As<Kit>() : nullptr;
    }

private:
    void Redraw();
    void OnClick();
    void OnPurchased(const IAPPayment& payment);
    void OnPurchaseFailed(const Billing::Product& product, Billing::PurchaseFailureReason reason);
    void OnPurchaseEnded(const Billing::Product& product);
    void Unsubscribe();

    Shared<BankKits::NewbieKit> NewbieKit;
};
