#include "game/hud/modules/Module_ButtonOpenBattleCommands.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/battle/course/GameDataBattle.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/gui/buttons/ActivatedUpDownButton.h"
#include "game/gui/labels/ProgressBar.h"
#include "game/link/profile/ProfileOperations.h"

SCENE_CLASS(Module_ButtonOpenBattleCommands, InterfaceModuleBase, activationScript, delayProgressBar)

void Module_ButtonOpenBattleCommands::WhenWoken() {
    if (ProfileInfo::IsBattleTutorial()) return Hide();
    InterfaceModuleBase::WhenWoken();
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, this, &Module_ButtonOpenBattleCommands::GiveWayToStatTable);
    Dispatcher::Subscribe(EventId::BattleChatCommand, this, &Module_ButtonOpenBattleCommands::OnBattleChatCommand);
    Counter(0);
}

void Module_ButtonOpenBattleCommands::OnBattleChatCommand(const ChatCall& call) {
    if (call.playerId == BattleController::MyPlayerId()) activationScript->Activated(false);
}

void Module_ButtonOpenBattleCommands::EachFrame() {
    if (activationScript->Activated()) return;
    Counter(counter + Now::frameTime);
    if (counter < GameData::battleChatMessageSendInterval) return;
    activationScript->Activated(true);
    Counter(0);
}

void Module_ButtonOpenBattleCommands::Counter(float seconds) {
    counter = seconds;
    if (delayProgressBar) delayProgressBar->Percentage(counter / GameData::battleChatMessageSendInterval);
}
