#pragma once

#include <string>

#include "engine/objects/Tracked.h"

class WaitingIndicatorBase;

// A lot that is paid for in the store.
struct IPurchasableItem {
    virtual ~IPurchasableItem() = default;
    virtual std::string BravikProductID() = 0;
    virtual Ref<WaitingIndicatorBase> WaitingIndicator() = 0;  // turns while the purchase runs
};
