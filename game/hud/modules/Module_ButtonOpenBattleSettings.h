#pragma once

#include "game/hud/panels/InterfaceModuleBase.h"

// Shows the settings button while the player is in the battle.
class Module_ButtonOpenBattleSettings : public InterfaceModuleBase {
public:
    void WhenWoken() override;
};
