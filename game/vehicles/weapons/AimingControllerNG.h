#pragma once

#include "game/battle/course/BattleEvents.h"
#include "game/vehicles/weapons/AimingController.h"

// Aiming in the edition Nortage. With touch controls it also finds enemies slightly beside the line of fire, and locks the turret onto one
// that stays in the sight.
class AimingControllerNG : public AimingController {
public:
    enum class LockingStates { Idle, Locking, Locked };

    using AimingController::AimingController;
    void Subscribe() override;

    bool IsAutoAimOn() const override;
    LockingStates LockingState() const { return lockingState; }
    void LockingState(LockingStates value);

    void Aiming() override;
    void ResetAutoaim() override;

protected:
    void AddCandidates(const Ref<VehicleController>& enemy) override;
    void AdvanceLock();  // each frame in which auto-aim is on

private:
    void NarrowToPartsInSight(CheckedVehicle& checked) const;
    float Bearing(Vec3 point) const;           // degrees from the turret's line, positive to the right
    void OnMyTankRespawned(const Kill& kill);  // despite its name, called when the player's vehicle is destroyed

    float elapsed = 0;  // seconds since a bot last aimed
    LockingStates lockingState = LockingStates::Idle;
    Ref<VehicleController> lockedTarget;
    Vec3 lockedTargetPosition;  // in the target's local space
    float lockingElapsed = 0;   // despite its name, the seconds left until the lock
};
