#pragma once

#include "engine/platform/Billing.h"

// The game's own part of the store's configuration. It has nothing to add.
struct BravikPurchasingModule : Billing::Module {
    void Configure(Billing::Configuration&) override {}
};
