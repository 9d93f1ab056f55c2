#pragma once

#include "game/vehicles/shells/Shell.h"

// A decoy flare. It sinks at up to `speed` until it reaches ground or water.
class IRCM : public Shell {
public:
    static constexpr float GROUND_CHECK_RAY_LENGTH = 0.5f;  // metres

    float accelerationRatio = 0.25f;  // share of the missing speed that it gains in a frame

    void Activate(const Ref<VehicleController>& owner, int damage, unsigned hitMask, int victimId, ShellType shellType) override;
    void EachFrame() override;

private:
    bool AnnouncesState() const override { return true; }  // helicopters react when its flight begins and ends

    float currentSpeed = 0;  // kept when the flare is used again
};
