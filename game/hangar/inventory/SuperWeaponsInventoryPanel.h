#pragma once

#include "game/hangar/inventory/InventoryBase.h"

// The slot of the super weapon that goes into battle.
class SuperWeaponsInventoryPanel : public InventoryBase {
public:
    static OrderedMap<int, int> GetSuperWeaponsInventoryDic();  // id to amount
    static int GetFirstWeaponId();                              // 0: none

protected:
    int GetCapacity() const override;
    bool IsMyItem(int contentId) override;
    std::vector<int> Candidates() override;
    std::vector<int>& BattleList() override;   // the slots' ids, where the battle reads them
    std::vector<int>& ProfileList() override;  // the same in the profile, for the next visit
};
