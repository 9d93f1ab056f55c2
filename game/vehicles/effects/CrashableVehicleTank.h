#pragma once

#include "game/vehicles/effects/CrashableVehicleBase.h"

// Leaves the tank's wreck where it was destroyed; the wreck sinks into the ground and is there until the tank is back.
class CrashableVehicleTank : public CrashableVehicleBase {
public:
    void EachFrame() override;

private:
    void Crash() override;
    void Restore() override;
    void OnMainTankAppeared() override;
    void ShowSpecialObjects(bool shown);  // what its bodykit has hung on the tank

    bool isDescending = false;
    Vec3 destination;
};
