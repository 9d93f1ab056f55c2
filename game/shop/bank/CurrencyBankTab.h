#pragma once

#include "game/shop/bank/BankTab.h"

// The bank's tab for gold, or that for silver: the largest pack comes first.
class CurrencyBankTab : public BankTab {
public:
    Ref<SceneObject> freeVehicleItem, tapjoyItem;  // templates; their cells stand before the packs

    void CreateOrUpdateItems() override;

    void WhenWoken() override;
};
