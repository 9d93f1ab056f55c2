#pragma once

#include "game/hud/panels/SelfTankProgressBars.h"

// A helicopter's reloading bars show its guided missile and its flares.
class SelfHelicopterProgressBars : public SelfTankProgressBars {
public:
    Ref<ProgressBar> ircmReloadProgressBar;

protected:
    void ShowReloading(VehicleController& vehicle) override;
};
