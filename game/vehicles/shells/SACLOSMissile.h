#pragma once

#include "game/vehicles/shells/MissileGuidance.h"
#include "game/vehicles/shells/Shell.h"

struct AppliedDamage;

// The guided missile of aircraft. It follows the vehicle that it was fired at, and explodes when that is more than `maxDistance` away.
class SACLOSMissile : public Shell {
public:
    static constexpr float HITTING_DISTANCE = 0.5f;  // metres

    MissileGuidance guidance;

    void Activate(const Ref<VehicleController>& owner, int damage, unsigned hitMask, int victimId, ShellType shellType) override;
    Vec3 TargetPosition() { return guidance.TargetPosition(); }
    bool UseEffectMover() const override { return false; }  // its explosion doesn't move along with the victim
    void WhenWoken() override;
    void EachFrame() override;

private:
    bool AnnouncesState() const override { return true; }  // so that its victim is warned
    void OnTankDamageApplied(const AppliedDamage& hit);
    void Move();
    bool CheckHitting(bool& hitTarget) const;
    void SendDamage();
    bool CheckOutOfMap();

    Ref<VehicleController> target;
    bool targetIsAvailable = false;  // once false, it stays false: a missile doesn't follow its victim into the next life
};
