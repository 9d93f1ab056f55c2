#pragma once

#include "game/vehicles/effects/CrashableVehicleBase.h"

// Leaves the tank's wreck where the tank was destroyed. The wreck sinks into the ground and stays until the tank respawns.
class CrashableVehicleTank : public CrashableVehicleBase {
public:
    void EachFrame() override;

private:
    void Crash() override;
    void Restore() override;
    void OnMainTankAppeared() override;
    void ShowSpecialObjects(bool shown);  // the parts that its bodykit attaches to the tank

    bool isDescending = false;
    Vec3 destination;
};
