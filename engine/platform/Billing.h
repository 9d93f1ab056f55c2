#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/objects/Tracked.h"
#include "engine/platform/PlatformService.h"

// The device's store, where things are bought for real money. A paid order stays pending until the game confirms it, and is
// delivered again after each connection until then: so a purchase outlasts the program.
class Billing : public PlatformService<Billing> {
public:
    INNER_ENUM(ProductType, Consumable, NonConsumable, Subscription)
    INNER_ENUM(InitializationFailureReason, PurchasingUnavailable, NoProductsAvailable, AppNotKnown)
    INNER_ENUM(PurchaseFailureReason, PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid, UserCancelled,
               PaymentDeclined, DuplicateTransaction, Unknown)
    enum class ProcessingResult { Complete, Pending };

    // What the game wants to sell.
    struct ProductDefinition {
        std::string id;
        ProductType type = ProductType::Consumable;
        std::map<std::string, std::string> storeIds;  // by the store's name; a store that isn't named sells it under `id`
    };

    // What the store says of it.
    struct Product {
        std::string id, storeSpecificId;
        bool availableToPurchase = false;
        double localizedPrice = 0;
        std::string localizedPriceString;  // as the store writes it
        std::string isoCurrencyCode;       // "EUR"
        std::string localizedTitle;
        std::string receipt;  // of a paid order; a secret
    };

    struct Configuration;
    // Adds to a configuration what one kind of store needs.
    struct Module {
        virtual ~Module() = default;
        virtual void Configure(Configuration& configuration) = 0;
    };
    struct Configuration {
        explicit Configuration(const std::vector<Module*>& modules);

        std::string store;  // its name among a product's `storeIds`
        std::vector<ProductDefinition> products;
    };

    struct Listener {
        virtual ~Listener() = default;
        virtual void OnInitialized() = 0;
        virtual void OnInitializeFailed(InitializationFailureReason reason) = 0;
        virtual ProcessingResult ProcessPurchase(const Product& product) = 0;
        virtual void OnPurchaseFailed(const Product& product, PurchaseFailureReason reason) = 0;
    };

    // The module of the store that the program was packed for.
    struct StandardModule : Module {
        std::string appStore = "GooglePlay";
        void Configure(Configuration& configuration) override { configuration.store = appStore; }
    };
    StandardModule standardModule;
    std::vector<ProductDefinition> defaultCatalog;  // the products that come with the package

    // A device without a store has just this: it refuses each connection, and sells nothing.
    virtual void Connect(Configuration configuration, Ref<Listener> listener);  // a later listener replaces the earlier
    virtual const Product* FindProduct(const std::string& id) const { return nullptr; }
    virtual void InitiatePurchase(const std::string& id) {}
    virtual void ConfirmPendingPurchase(const Product& product) {}
};
