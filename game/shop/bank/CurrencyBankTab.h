#pragma once

#include "game/shop/bank/BankTab.h"

// The bank's tab for gold or for silver. The largest pack comes first.
class CurrencyBankTab : public BankTab {
public:
    // Templates of the cells in front of the packs. The second leads to an offer wall, which is switched off.
    Ref<SceneObject> freeVehicleItem, tapjoyItem;

    void CreateOrUpdateItems() override;

    void WhenWoken() override;
};
