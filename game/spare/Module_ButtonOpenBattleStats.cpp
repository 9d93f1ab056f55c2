#include "game/spare/Module_ButtonOpenBattleStats.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleController.h"

SCENE_CLASS(Module_ButtonOpenBattleStats, InterfaceModuleBase, OnBtnOpenStatisticksInBattle)

void Module_ButtonOpenBattleStats::WhenWoken() {
    InterfaceModuleBase::WhenWoken();
    SetActive(IsNeededPlatformForShowingButton());
}

void Module_ButtonOpenBattleStats::OnBtnOpenStatisticksInBattle() {
    if (BattleController::Instance) BattleController::Instance->ShowStatTable();
}
