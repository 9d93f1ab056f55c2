#include "game/hud/chat/BattleChatCommands.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/Now.h"
#include "engine/widgets/ClickableItem.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/events/Dispatcher.h"

SCENE_CLASS(BattleChatCommands, InterfaceModuleBase, OpenChatCommands, OnCommandClick)
SCENE_CLASS(BattleChatCommandItem, Component, id)

void BattleChatCommands::WhenWoken() {
    Instance = this;
    InterfaceModuleBase::WhenWoken();
    using enum EventId;
    Dispatcher::Subscribe(
        {OnStatTableChangeVisibility, MessageBoxChangeVisibility, OnNotifierChangeVisibility, OnBattleSettingsChangeVisibility}, this,
        &BattleChatCommands::OnWindowVisibility);
}

void BattleChatCommands::OnWindowVisibility(bool isShown) {
    if (isShown && IsActive()) Hide();
}

void BattleChatCommands::AfterStateChange() {
    Dispatcher::Send(EventId::OnBattleChatCommandsChangeVisibility, EventInfo_B(IsActive()));
}

bool BattleChatCommands::CanSend() const {
    return !lastCommandSendTime || Now::realTime > *lastCommandSendTime + GameData::battleChatMessageSendInterval;
}

void BattleChatCommands::OpenChatCommands() {
    if (CanSend()) Toggle();
}

void BattleChatCommands::OnCommandClick(Ref<ClickableItem> button) {
    if (!BattleController::MyVehicle()) return;
    SendChatMessage(BattleController::MyPlayerId(), button->object.Get<BattleChatCommandItem>()->id);
    Hide();
}

void BattleChatCommands::SendChatMessage(int playerId, Id command) {
    lastCommandSendTime = Now::realTime;
    const ChatCall call{playerId, int(command)};
    for (int receiver : BattleController::GetVehiclesIdList(BattleController::VehiclesSet::AllInDeathMatchOrYourTeamExcludeBots))
        Dispatcher::Send(EventId::BattleChatCommand, call, Dispatcher::EventTargetType::ToSpecific, receiver);
}
