#include "game/hud/controls/BackButton.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"
#include "game/gui/controls/Input.h"
#include "game/gui/windows/MessageBox.h"
#include "game/hud/chat/BattleChatCommands.h"
#include "game/hud/panels/BattleSettings.h"
#include "game/hud/panels/StatTable.h"

SCENE_CLASS(BackButton, Component)

void BackButton::EachFrame() {
    if (!Bravik::Input::GetButtonDown("Back") || MessageBox::IsShown() || BattleController::IsBattleFinished()) return;
    if (BattleSettings::OnScreen())
        BattleSettings::SetActive(false);
    else if (BattleChatCommands::OnScreen())
        BattleChatCommands::Instance->Hide();
    else if (!StatTable::OnScreen() && BattleController::MyVehicle())  // an open table closes itself
        StatTable::Show(BattleController::GameStat(), StatTable::TableState::Quit);
}
