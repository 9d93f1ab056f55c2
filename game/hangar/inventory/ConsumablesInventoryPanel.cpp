#include "game/hangar/inventory/ConsumablesInventoryPanel.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/hangar/inventory/ConsumablesPage.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/vehicles/consumables/ConsumableInfo.h"

SCENE_CLASS(ConsumablesInventoryPanel, InventoryBase)

int ConsumablesInventoryPanel::GetCapacity() const {
    return GameData::consumablesInventoryCapacity;
}

bool ConsumablesInventoryPanel::IsMyItem(int contentId) {
    const auto info = ConsumableInfo::GetInfo(contentId);
    return info && !info->isSuperWeapon;
}

std::vector<int> ConsumablesInventoryPanel::Candidates() {
    return ConsumablesPage::GetConsumablesData();
}

std::vector<int>& ConsumablesInventoryPanel::BattleList() {
    return BattleController::consumableSlots;
}

std::vector<int>& ConsumablesInventoryPanel::ProfileList() {
    return ProfileInfo::consumableInventoryPanelItems;
}
