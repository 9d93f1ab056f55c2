#include "game/shop/consumables/ConsumablesInventoryPanel.h"

#include "engine/data/SceneClass.h"
#include "game/foundation/options/GameDataOptions.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/shop/consumables/ConsumableInfo.h"
#include "game/shop/consumables/ConsumablesPage.h"

SCENE_CLASS(ConsumablesInventoryPanel, InventoryBase)

std::vector<int> ConsumablesInventoryPanel::inventoryList;

int ConsumablesInventoryPanel::GetCapacity() {
    return GameDataOptions::consumablesInventoryCapacity;
}

bool ConsumablesInventoryPanel::IsMyItem(int contentId) {
    const auto info = ConsumableInfo::GetInfo(contentId);
    return info && !info->isSuperWeapon;
}

std::vector<int> ConsumablesInventoryPanel::Candidates() {
    return ConsumablesPage::GetConsumablesData();
}

std::vector<int>& ConsumablesInventoryPanel::ProfileList() {
    return ProfileInfo::consumableInventoryPanelItems;
}
