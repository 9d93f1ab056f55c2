#pragma once

#include "game/hangar/inventory/InventoryBase.h"

// The slot for the super weapon that goes into battle.
class SuperWeaponsInventoryPanel : public InventoryBase {
protected:
    int GetCapacity() const override;
    bool IsMyItem(int contentId) override;
    std::vector<int> Candidates() override;
    std::vector<int>& BattleList() override;
    std::vector<int>& ProfileList() override;
};
