/*
 * Declares a store that is reached at an address; Connect takes a configuration and a listener,
 * and the coroutines carry a purchase to its delivery or failure.
 */
#pragma once

#include <optional>

#include "engine/objects/Coroutine.h"
#include "engine/platform/Billing.h"

// The stand-in server's store. An order is kept on disk from the player's consent until the game confirms it.
class StandInBilling : public Billing {
public:
    explicit StandInBilling(std::string address) : address(std::move(address)) {}

    void Connect(Configuration configuration, Ref<Listener> listener) override;
    const Product* FindProduct(const std::string& id) const override;
    // The task isn't awaited, so the caller learns no outcome here. Purchase takes the id by
    // value, because a suspended coroutine can outlive the caller's string.
    void InitiatePurchase(const std::string& id) override { Purchase(id); }
    void ConfirmPendingPurchase(const Product& product) override;

private:
    Task<> Open(Configuration configuration, Ref<Listener> connecting);
    std::optional<InitializationFailureReason> Stock(const Configuration& configuration, const std::string& shelfText);
    Task<> Purchase(std::string id);
    Task<bool> Deliver(Product product, std::string key);
    Task<> Fail(Product product, PurchaseFailureReason reason);

    const std::string address;
    Ref<Listener> listener;
    std::map<std::string, Product> products;
};
