#pragma once

#include "engine/physics/Physics.h"
#include "game/vehicles/consumables/SuperWeapon.h"
#include "game/vehicles/shells/MissileGuidance.h"

// The anti-tank missile. It leaves its owner's vehicle at once and follows the point that was aimed at. It hits whatever is in its way.
class ATGWMissile : public SuperWeapon {
public:
    static constexpr float HITTING_DISTANCE = 0.25f, HIT_CHECK_RAY_LENGTH = 5, OUT_OF_MAP_DISTANCE = 1500;  // metres
    // Seconds until the exploded missile is removed: from its explosion, and once the damage is confirmed.
    static constexpr float DESTROY_DURATION = 10, CONFIRMED_DURATION = 1;
    static constexpr auto SHELL_TYPE = GunShellInfo::ShellType::Missile_ATGW;

    Ref<SceneObject> defaultExplosionEffect, targetExplosionEffect;
    std::vector<Shared<AudioClip>> shotSounds, explosionSounds;
    MissileGuidance guidance;

    Vec3 TargetPosition() { return guidance.TargetPosition(); }

    void EachFrame() override;
    void WhenDestroyed() override;

protected:
    void SetUp() override;

private:
    bool CheckHitting();  // whether it touches anything; finds `victim` and `hit`
    Ref<VehicleController> ChooseVictim() const;
    bool CheckOutOfMap();
    void Explode();
    void PlayExplosionEffects();
    void OnTankDamageApplied(const AppliedDamage& damage);
    void DelayedNetworkDestroying() { DestroyOverNetwork(); }

    bool isExploded = false;
    Ref<VehicleController> victim;
    Physics::Hit hit;  // on the victim's armour
};
