#pragma once

#include "game/hangar/inventory/InventoryBase.h"

// The slots for the consumables that go into battle.
class ConsumablesInventoryPanel : public InventoryBase {
protected:
    int GetCapacity() const override;
    bool IsMyItem(int contentId) override;
    std::vector<int> Candidates() override;
    std::vector<int>& BattleList() override;
    std::vector<int>& ProfileList() override;
};
