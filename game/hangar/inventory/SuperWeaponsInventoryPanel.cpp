#include "game/hangar/inventory/SuperWeaponsInventoryPanel.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/hangar/inventory/ConsumablesPage.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/vehicles/consumables/ConsumableInfo.h"

SCENE_CLASS(SuperWeaponsInventoryPanel, InventoryBase)

int SuperWeaponsInventoryPanel::GetCapacity() const {
    return GameData::consumablesSuperWeaponInventoryCapacity;
}

bool SuperWeaponsInventoryPanel::IsMyItem(int contentId) {
    const auto info = ConsumableInfo::GetInfo(contentId);
    return info && info->isSuperWeapon;
}

std::vector<int> SuperWeaponsInventoryPanel::Candidates() {
    return ConsumablesPage::GetSuperWeaponsData();
}

std::vector<int>& SuperWeaponsInventoryPanel::BattleList() {
    return BattleController::superWeaponSlots;
}

std::vector<int>& SuperWeaponsInventoryPanel::ProfileList() {
    return ProfileInfo::superWeaponsInventoryPanelItems;
}
