#pragma once

#include "game/hud/panels/SelfTankProgressBars.h"

// A car's bars show how hot its gun is, and how far its rocket is reloaded.
class SelfCarProgressBars : public SelfTankProgressBars {
public:
    Ref<ProgressBar> rocketReloadProgressBar;

protected:
    void ShowReloading(VehicleController& vehicle) override;
};
