#pragma once

#include "engine/platform/Billing.h"

// The game's own part of the store's configuration. It adds no store and no setting.
struct BravikPurchasingModule : Billing::Module {
    void Configure(Billing::Configuration&) override {}
};
