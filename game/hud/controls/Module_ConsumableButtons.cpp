#include "game/hud/controls/Module_ConsumableButtons.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleInventory.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/tools/MiscToolsScene.h"
#include "game/hud/controls/BattleConsumableButton.h"
#include "game/hud/panels/BattleGUI.h"
#include "game/link/profile/GameDataProfile.h"
#include "game/link/profile/ProfileOperations.h"

SCENE_CLASS(Module_ConsumableButtons, InterfaceModuleBase, buttonsForTouchInterface, buttonsForPCInterface,
            superWeaponsButtonsForTouchInterface, superWeaponsButtonsForPCInterface, objectsForTouchInterface, objectsForPCInterface)

// Sets up the buttons for one kind of item. Players who brought none of that kind don't see these buttons; an empty slot has the id -1.
// The buttons of both kinds are numbered together, and `firstIndex` is the number of the first one here.
static void Bind(const Module_ConsumableButtons::ButtonList& buttons, size_t capacity, const std::vector<int>& chosen, bool broughtAny,
                 int firstIndex) {
    for (size_t i = 0; i < std::min(capacity, buttons.size()); ++i) {
        if (!broughtAny) buttons[i]->object.Active(false);
        if (buttons[i]->object.Active()) buttons[i]->Init(i < chosen.size() ? chosen[i] : -1, firstIndex + int(i));
    }
}

void Module_ConsumableButtons::WhenWoken() {
    if (!GameData::isConsumableEnabled) return object.Active(false);
    InterfaceModuleBase::WhenWoken();
    Dispatcher::Subscribe(EventId::MainTankAppeared, this, &Module_ConsumableButtons::OnMainTankAppeared);
    Dispatcher::Subscribe(EventId::BattleEnd, this, &Module_ConsumableButtons::Hide);
    MiscTools::SetObjectsActivity(objectsForTouchInterface, BattleGUI::IsTargetPlatformForShowingJoysticks());
    MiscTools::SetObjectsActivity(objectsForPCInterface, !BattleGUI::IsTargetPlatformForShowingJoysticks());
}

const Module_ConsumableButtons::ButtonList& Module_ConsumableButtons::Buttons() const {
    return BattleGUI::IsTargetPlatformForShowingJoysticks() ? buttonsForTouchInterface : buttonsForPCInterface;
}

const Module_ConsumableButtons::ButtonList& Module_ConsumableButtons::SuperWeaponsButtons() const {
    return BattleGUI::IsTargetPlatformForShowingJoysticks() ? superWeaponsButtonsForTouchInterface : superWeaponsButtonsForPCInterface;
}

void Module_ConsumableButtons::OnMainTankAppeared() {
    if (ProfileInfo::IsBattleTutorial()) return;
    Show();
    Bind(Buttons(), GameData::consumablesInventoryCapacity, BattleController::consumableSlots,
         !BattleInventory::GetBattleInventoryDic().empty(), 0);
    Bind(SuperWeaponsButtons(), GameData::consumablesSuperWeaponInventoryCapacity, BattleController::superWeaponSlots,
         !BattleInventory::GetSuperWeaponsInventoryDic().empty(), GameData::consumablesInventoryCapacity);
}
