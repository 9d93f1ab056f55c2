#pragma once

#include "game/hud/panels/SelfTankProgressBars.h"

// A car's bars: the heat of its gun, which cars report as reloading progress, and the reloading of its rocket.
class SelfCarProgressBars : public SelfTankProgressBars {
public:
    Ref<ProgressBar> rocketReloadProgressBar;

protected:
    void ShowReloading(VehicleController& vehicle) override;
};
