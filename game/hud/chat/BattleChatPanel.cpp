#include "game/hud/chat/BattleChatPanel.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/Now.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/gui/windows/MessageBox.h"
#include "game/hud/chat/BattleChatPanelItem.h"
#include "game/hud/chat/BattleChatPanelItemData.h"
#include "game/hud/panels/BattleSettings.h"
#include "game/hud/panels/StatTable.h"
#include "game/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"

SCENE_RECORD(BattleChatPanel::ShellData, shellType, spriteName)
SCENE_CLASS(BattleChatPanel, InterfaceModuleBase, itemsParent, template_, itemsDirection, itemHeight, distanceBetweenItems, shellsData)

void BattleChatPanel::WhenWoken() {
    Instance = this;
    InterfaceModuleBase::WhenWoken();
    Dispatcher::Subscribe({EventId::OnStatTableChangeVisibility, EventId::MessageBoxChangeVisibility,
                           EventId::OnBattleChatCommandsChangeVisibility, EventId::OnBattleSettingsChangeVisibility, EventId::BattleEnd},
                          this, &BattleChatPanel::UpdateVisibility);
    Dispatcher::Subscribe(EventId::BattleChatCommand, this, &BattleChatPanel::OnBattleChatCommand);
    Dispatcher::Subscribe(EventId::TankKilled, this, &BattleChatPanel::OnTankKilled);

    InstantiateItems();
}

void BattleChatPanel::InstantiateItems() {
    for (int slot = 0; slot < GameData::battleChatPanelItemsMaxCount; ++slot)
        items.push_back(template_->Copy(itemsParent)->Get<BattleChatPanelItem>());
    UpdateChatItems();
}

const BattleChatPanel::ShellData* BattleChatPanel::GetShellData(GunShellInfo::ShellType shellType) const {
    const auto found =
        std::find_if(shellsData.rbegin(), shellsData.rend(), [&](const ShellData& one) { return one.shellType == shellType; });
    return found == shellsData.rend() ? nullptr : &*found;
}

void BattleChatPanel::UpdateVisibility() {
    SetActive(!BattleController::IsBattleFinished() && !MessageBox::IsShown() && !StatTable::OnScreen() && !BattleSettings::OnScreen() &&
              !BattleChatCommands::OnScreen());
}

void BattleChatPanel::OnBattleChatCommand(const ChatCall& call) {
    if (!BattleController::Vehicle(call.playerId))
        return DT::LogError("BattleChatPanel. Cant find player {0} in BattleController.allVehicles", call.playerId);
    AddItem(std::make_shared<BattleChatPanelItemData>(call.playerId, static_cast<BattleChatCommands::Id>(call.id), Now::realTime));
}

void BattleChatPanel::OnTankKilled(const Kill& kill) {
    const auto victim = BattleController::Vehicle(kill.victimId), killer = BattleController::Vehicle(kill.attackerId);
    if (!victim || !killer) return;
    AddItem(std::make_shared<BattleInfoPanelKillingItemData>(kill.attackerId, killer->data->playerName, BattleChatCommands::Id::Killing,
                                                             Now::realTime, kill.victimId, victim->data->playerName, kill.shellType));
}

void BattleChatPanel::AddItem(std::shared_ptr<const BattleChatPanelItemData> line) {
    if (!BattleController::Instance) return;
    itemsData.push_front(std::move(line));
    if (itemsData.size() > items.size()) itemsData.pop_back();

    // The oldest item gets the new line. The others aren't set up again: a friend who has left since would look like an enemy.
    std::ranges::rotate(items, items.end() - 1);
    items.front()->Setup(itemsData.front());
    UpdateChatItems();
}

void BattleChatPanel::UpdateChatItems() {
    const float step = (itemHeight + distanceBetweenItems) * (itemsDirection ? -1 : 1);
    for (size_t slot = 0; slot < items.size(); ++slot) {
        items[slot]->object.pose.position = {0, step * float(slot), 0};
        items[slot]->SetActive(slot < itemsData.size() && itemsData[slot]->IsLive());
    }
}
