#pragma once

#include "game/vehicles/weapons/AimingController.h"

// Sweeps a capsule along the gun. It is used until the vehicle knows its enemies' layers. Planes and helicopters keep it, but only to hold
// the target that they find in their own way.
class OutdatedAiming : public AimingController {
public:
    using AimingController::AimingController;
    void Aiming() override;

private:
    AimPointInfo ChooseAimPoint();
    bool CheckHitPoint(const Physics::Hit& hit, AimPointInfo& aimPoint);  // whether a shot would reach it
    void SetNewAimPointInfo(const AimPointInfo& aimPoint);
};
