#pragma once

#include <string>

#include "engine/objects/Tracked.h"

class WaitingIndicatorBase;

// A lot that is bought in the store.
struct IPurchasableItem {
    virtual ~IPurchasableItem() = default;
    virtual std::string BravikProductID() const = 0;
    virtual Ref<WaitingIndicatorBase> WaitingIndicator() const = 0;  // shown while the purchase is in progress
};
