#pragma once

#include <map>
#include <vector>

// Stand-in: the hangar's panel of the consumables that go into battle. Until it can be filled there, the profile's list holds.
struct ConsumablesInventoryPanel {
    static std::vector<int>& inventoryList;  // ids by place; -1: empty

    static std::map<int, int> GetBattleInventoryDic() { return BattleAmounts(inventoryList); }
    static std::map<int, int> BattleAmounts(const std::vector<int>& ids);  // of each: what the player owns, and may take along
};
