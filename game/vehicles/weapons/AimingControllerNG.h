#pragma once

#include "game/battle/course/BattleEvents.h"
#include "game/vehicles/weapons/AimingController.h"

// Aims in the edition Nortage. Under the touch controls it also finds an enemy a little beside the gun's line, and locks the turret on
// one that stays in the sight.
class AimingControllerNG : public AimingController {
public:
    enum class LockingStates { Idle, Locking, Locked };

    explicit AimingControllerNG(Ref<VehicleController> owner);

    static bool IsAutoAimOn();  // on this device, for this player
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
    void OnMyTankRespawned(const Kill& kill);  // in spite of its name, it is destroyed

    const bool isBot;
    float elapsed = 0;  // seconds since a bot has aimed
    LockingStates lockingState = LockingStates::Idle;
    Ref<VehicleController> lockedTarget;
    Vec3 lockedTargetPosition;  // in its frame
    float lockingElapsed = 0;   // in spite of its name, the seconds that are left until the lock
};
