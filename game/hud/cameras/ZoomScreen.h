#pragma once

#include "game/battle/course/BattleEvents.h"
#include "game/hud/panels/InterfaceModuleBase.h"

// The overlay that is shown while the camera is zoomed.
class ZoomScreen : public InterfaceModuleBase {
public:
    void WhenWoken() override;

private:
    void OnZoomStateChanged();
    void OnTankKilled(const Kill& kill);
    void OnStatTableChangeVisibility(bool isShown);
};
