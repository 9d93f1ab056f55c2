#pragma once

#include "game/hangar/inventory/InventoryBase.h"

// The slots of the consumables that go into battle.
class ConsumablesInventoryPanel : public InventoryBase {
public:
    static std::vector<int> inventoryList;  // ids by slot as the player left the hangar; -1: empty

    static OrderedMap<int, int> GetBattleInventoryDic() { return BattleAmounts(inventoryList); }  // id to amount

protected:
    int GetCapacity() override;
    bool IsMyItem(int contentId) override;
    std::vector<int> Candidates() override;
    std::vector<int>& BattleList() override { return inventoryList; }
    std::vector<int>& ProfileList() override;
};
