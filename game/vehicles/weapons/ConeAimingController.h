#pragma once

#include "game/vehicles/weapons/AimingController.h"

// Aiming for warplanes and helicopters. It finds the nearest enemy in a cone ahead, and keeps it for as long as it stays there.
class ConeAimingController : public AimingController {
public:
    using AimingController::AimingController;
    void Aiming() override;
    Ref<VehicleController> GetPossibleTarget() const;  // the nearest one

private:
    // `sqrDistance` is the greatest distance allowed. If the vehicle can be captured, it becomes that vehicle's distance.
    bool TargetCanBeCaptured(const Ref<VehicleController>& vehicle, float& sqrDistance) const;
    float SqrMaxAimDistance() const;
};
