#pragma once

#include "game/shop/bank/BankTab.h"

struct IItem;
namespace BankKits {
struct NewbieKit;
}

// The bank's tab with a card for each kit that is on offer now.
class KitsBankTab : public BankTab {
public:
    void CreateOrUpdateItems() override;

    void WhenWoken() override;

private:
    void AddCard(const Shared<BankKits::NewbieKit>& kit);
    void SomeItemDestructed(Ref<IItem> card);
};
