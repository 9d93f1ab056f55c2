#pragma once

#include "game/hangar/inventory/InventoryBase.h"

// The slot of the super weapon that goes into battle.
class SuperWeaponsInventoryPanel : public InventoryBase {
public:
    static std::vector<int> inventoryList;  // ids by slot as the player left the hangar; -1: empty

    static OrderedMap<int, int> GetSuperWeaponsInventoryDic() { return BattleAmounts(inventoryList); }  // id to amount
    static int GetFirstWeaponId();                                                                      // 0: none

protected:
    int GetCapacity() override;
    bool IsMyItem(int contentId) override;
    std::vector<int> Candidates() override;
    std::vector<int>& BattleList() override { return inventoryList; }
    std::vector<int>& ProfileList() override;
};
