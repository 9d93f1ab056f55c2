#pragma once

#include "game/hud/panels/InterfaceModuleBase.h"

// Spare: a button for the statistics table on platforms without "Back". All supported platforms have it.
class Module_ButtonOpenBattleStats : public InterfaceModuleBase {
public:
    static bool IsNeededPlatformForShowingButton() { return false; }

    void OnBtnOpenStatisticksInBattle();

    void WhenWoken() override;
};
