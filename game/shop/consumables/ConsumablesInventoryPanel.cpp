#include "game/shop/consumables/ConsumablesInventoryPanel.h"

#include "game/foundation/options/GameDataOptions.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/shop/consumables/ConsumableInfo.h"

std::vector<int>& ConsumablesInventoryPanel::inventoryList = ProfileInfo::consumableInventoryPanelItems;

std::map<int, int> ConsumablesInventoryPanel::BattleAmounts(const std::vector<int>& ids) {
    std::map<int, int> amounts;
    if (!GameDataOptions::isConsumableEnabled) return amounts;
    for (int id : ids)
        if (const auto info = ConsumableInfo::GetInfo(id); info && info->Count() > 0)
            amounts[id] = std::min(info->Count(), info->maxInBattle);
    return amounts;
}
