#pragma once

#include "game/shop/bank/BankTab.h"

// The bank's tab for gold or for silver. The largest pack comes first.
class CurrencyBankTab : public BankTab {
public:
    Ref<SceneObject> freeVehicleItem, tapjoyItem;  // templates of the cells in front of the packs

    void CreateOrUpdateItems() override;

    void WhenWoken() override;
};
