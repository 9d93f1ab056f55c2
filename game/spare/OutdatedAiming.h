#pragma once

#include "game/vehicles/weapons/AimingController.h"

// Spare: sweeps a capsule along the gun to find the target.
class OutdatedAiming : public AimingController {
public:
    using AimingController::AimingController;
    void Aiming() override;

private:
    AimPointInfo ChooseAimPoint();
    bool CheckHitPoint(const Physics::Hit& hit, AimPointInfo& aimPoint);  // whether a shot would reach it
    void SetNewAimPointInfo(const AimPointInfo& aimPoint);

    AimPointInfo aimPointInfo;  // what the gun points at
};
