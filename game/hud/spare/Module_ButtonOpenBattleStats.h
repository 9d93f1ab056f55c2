#pragma once

#include "game/hud/panels/InterfaceModuleBase.h"

// Spare: a button for the statistics table on platforms that have no "Back". All that the game runs on have it.
class Module_ButtonOpenBattleStats : public InterfaceModuleBase {
public:
    static bool IsNeededPlatformForShowingButton() { return false; }

    void OnBtnOpenStatisticksInBattle();

    void WhenWoken() override;
};
