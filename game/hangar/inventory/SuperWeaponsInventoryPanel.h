#pragma once

#include "game/hangar/inventory/InventoryBase.h"

// The slot for the super weapon that goes into battle.
class SuperWeaponsInventoryPanel : public InventoryBase {
public:
    static OrderedMap<int, int> GetSuperWeaponsInventoryDic();  // id to amount
    static int GetFirstWeaponId();                              // 0: none

protected:
    int GetCapacity() const override;
    bool IsMyItem(int contentId) override;
    std::vector<int> Candidates() override;
    std::vector<int>& BattleList() override;
    std::vector<int>& ProfileList() override;
};
