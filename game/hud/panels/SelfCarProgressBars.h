#pragma once

#include "game/hud/panels/SelfTankProgressBars.h"

// A car's bars: how hot its gun is, which cars give as its reloading, and how far its rocket is reloaded.
class SelfCarProgressBars : public SelfTankProgressBars {
public:
    Ref<ProgressBar> rocketReloadProgressBar;

protected:
    void ShowReloading(VehicleController& vehicle) override;
};
