#pragma once

#include <map>

#include "engine/platform/Billing.h"

// A store that has every product it is asked for. The test decides how a purchase ends.
struct ReadyStore : Billing {
    mutable std::map<std::string, Product> products;
    std::vector<std::string> begun;

    void Connect(Configuration, Ref<Listener> listener) override { listener->OnInitialized(); }
    const Product* FindProduct(const std::string& id) const override { return &(products[id] = {.id = id, .availableToPurchase = true}); }
    void InitiatePurchase(const std::string& id) override { begun.push_back(id); }
    void ConfirmPendingPurchase(const Product&) override {}
};
