#include "game/hangar/armory/SuperWeaponsInventoryPanel.h"

#include "game/link/profile/ProfileInfo.h"
#include "game/shop/consumables/ConsumablesInventoryPanel.h"

std::vector<int>& SuperWeaponsInventoryPanel::inventoryList = ProfileInfo::superWeaponsInventoryPanelItems;

std::map<int, int> SuperWeaponsInventoryPanel::GetSuperWeaponsInventoryDic() {
    return ConsumablesInventoryPanel::BattleAmounts(inventoryList);
}

int SuperWeaponsInventoryPanel::GetFirstWeaponId() {
    const auto taken = GetSuperWeaponsInventoryDic();
    for (int id : inventoryList)
        if (taken.contains(id)) return id;
    return 0;
}
