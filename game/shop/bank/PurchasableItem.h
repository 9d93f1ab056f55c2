#pragma once

#include "game/gui/lists/SizedCell.h"
#include "game/services/store/IPurchasableItem.h"

// Base of the bank's lots. Derived classes override BravikProductID with the id of the product that they sell.
class PurchasableItem : public SizedCell, public IPurchasableItem {
public:
    Ref<WaitingIndicatorBase> waitingIndicator;

    Ref<WaitingIndicatorBase> WaitingIndicator() const override { return waitingIndicator; }
    std::string BravikProductID() const override { return {}; }
};
