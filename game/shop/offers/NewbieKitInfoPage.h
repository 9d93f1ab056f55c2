#pragma once

#include "engine/platform/Billing.h"
#include "game/gui/pages/HangarPage.h"
#include "game/link/catalogue/BankKits.h"
#include "game/services/store/IPurchasableItem.h"

class ClickableItem;
class TextMesh;
struct IAPPayment;

// Base of the pages that describe a kit and sell it. When the purchase ends, successfully or not, the player returns to the previous page.
class NewbieKitInfoPage : public HangarPage, public IPurchasableItem {
public:
    Ref<WaitingIndicatorBase> waitingIndicator;
    Ref<ClickableItem> btnBuy;

    std::string BravikProductID() const override { return NewbieKit->ID; }
    Ref<WaitingIndicatorBase> WaitingIndicator() const override { return waitingIndicator; }

protected:
    void Create() override;
    void Show() override;
    virtual void UpdateElements() {}  // called only while the page is visible

    // Writes the product's price into all `priceLabels`, and the text of `detailsKey`, which contains the price, into `details`.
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
