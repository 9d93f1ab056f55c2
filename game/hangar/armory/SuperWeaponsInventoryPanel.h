#pragma once

#include <map>
#include <vector>

// Stand-in: the hangar's panel of the super weapon that goes into battle. Until it can be filled there, the profile's list holds.
struct SuperWeaponsInventoryPanel {
    static std::vector<int>& inventoryList;  // ids by place; -1: empty

    static std::map<int, int> GetSuperWeaponsInventoryDic();  // id to amount
    static int GetFirstWeaponId();                            // 0: none
};
