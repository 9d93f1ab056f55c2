#include "game/spare/Module_ButtonOpenBattleStats.h"

#include "engine/data/SceneClass.h"
#include "game/hud/panels/StatTable.h"

SCENE_CLASS(Module_ButtonOpenBattleStats, InterfaceModuleBase, OnBtnOpenStatisticksInBattle)

void Module_ButtonOpenBattleStats::WhenWoken() {
    InterfaceModuleBase::WhenWoken();
    SetActive(IsNeededPlatformForShowingButton());
}

void Module_ButtonOpenBattleStats::OnBtnOpenStatisticksInBattle() {
    if (StatTable::instance) StatTable::instance->ShowStatTable();
}
