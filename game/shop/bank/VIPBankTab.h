#pragma once

#include "game/shop/bank/BankTab.h"

// The bank's tab for VIP status.
class VIPBankTab : public BankTab {
public:
    static inline bool IsOnScreen = false;  // meanwhile the fuel bar leaves its VIP cans to this tab
};
