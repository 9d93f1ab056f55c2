#include "game/battle/course/BattleInventory.h"

#include <algorithm>

#include "game/battle/course/BattleController.h"
#include "game/vehicles/consumables/ConsumableInfo.h"

int BattleInventory::BattleAmount(int contentId) {
    const auto info = ConsumableInfo::GetInfo(contentId);
    return info ? std::max(0, std::min(info->Count(), info->maxInBattle)) : 0;
}

static OrderedMap<int, int> BattleAmounts(const std::vector<int>& slots) {
    OrderedMap<int, int> amounts;
    for (const int id : slots)
        if (ConsumableInfo::GetInfo(id)) amounts[id] = BattleInventory::BattleAmount(id);
    return amounts;
}

OrderedMap<int, int> BattleInventory::GetBattleInventoryDic() {
    return BattleAmounts(BattleController::consumableSlots);
}

OrderedMap<int, int> BattleInventory::GetSuperWeaponsInventoryDic() {
    return BattleAmounts(BattleController::superWeaponSlots);
}

int BattleInventory::GetFirstWeaponId() {
    const auto taken = GetSuperWeaponsInventoryDic();
    return taken.empty() ? 0 : taken.begin()->first;
}
