#pragma once

#include <optional>
#include <set>
#include <string>

#include "engine/objects/Component.h"
#include "game/link/catalogue/Store.h"
#include "game/services/store/IAPPayment.h"
#include "game/services/store/IPurchasableItem.h"

// Sells for real money through the device's store, one purchase at a time. The store takes the money, the game server credits the receipt,
// and only then does the game confirm the order. Until it does, the store delivers the order again in every hangar.
class IAPManager : public Component, public Billing::Listener {
public:
    static inline Ref<IAPManager> Instance;

    static bool IsInitialized() { return StoreController() != nullptr; }
    static Billing* StoreController() { return Instance ? Instance->storeController : nullptr; }  // null until it is connected
    static Store CurrentStore();
    static void BuyProductId(Ref<IPurchasableItem> lot);

    Event<> OnReady;
    Event<const IAPPayment&> OnPurchasedEvent;
    Event<const Billing::Product&, Billing::PurchaseFailureReason> OnPurchaseFailedEvent;  // also if it is paid but not credited yet
    bool IsStoreChannelSelected = false;  // the package is from a store other than Google Play, so the game connects to none

    void InitializePurchasing();
    static void OnPurchased(const IAPPayment& payment);  // static, because the hangar that began the purchase may be gone

    void WhenWoken() override;

    void OnInitialized() override;
    void OnInitializeFailed(Billing::InitializationFailureReason reason) override;
    Billing::ProcessingResult ProcessPurchase(const Billing::Product& product) override;
    void OnPurchaseFailed(const Billing::Product& product, Billing::PurchaseFailureReason reason) override;

private:
    struct Purchase {
        std::string productId;
        Ref<IPurchasableItem> lot;  // may be gone: crediting can rebuild the bank
    };

    static Task<> Credit(Billing::Product product);
    static bool EndPurchase(const std::string& productId);  // false if no purchase of this product was in progress

    static std::optional<Purchase> purchaseInProgress;
    static std::set<std::string> beingCredited;  // receipts that the game server is checking now

    Billing* storeController = nullptr;
};
