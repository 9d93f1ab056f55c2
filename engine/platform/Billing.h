#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/objects/Tracked.h"
#include "engine/platform/PlatformService.h"

// The device's store, which sells things for real money. A paid order stays pending until the game confirms it. Until then it is delivered
// again after each connection, so a purchase isn't lost when the program ends.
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
        std::map<std::string, std::string> storeIds;  // by store name; a store that isn't listed sells it under `id`
    };

    // What the store says about a product.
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
    // Adds what one kind of store needs to a configuration.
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

    // On a device without a store, these refuse every connection and sell nothing.
    virtual void Connect(Configuration configuration, Ref<Listener> listener);  // a new listener replaces the last one
    virtual const Product* FindProduct(const std::string& id) const { return nullptr; }
    virtual void InitiatePurchase(const std::string& id) {}
    virtual void ConfirmPendingPurchase(const Product& product) {}
};
