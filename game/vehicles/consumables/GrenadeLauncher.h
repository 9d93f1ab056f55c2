#pragma once

#include <deque>

#include "game/vehicles/consumables/SuperWeapon.h"

class Grenade;

// Lobs a volley of grenades at the point that was aimed at. It disappears when the last of them has exploded.
class GrenadeLauncher : public SuperWeapon {
public:
    static constexpr auto SHELL_TYPE = GunShellInfo::ShellType::Grenade_AGS;
    static constexpr int MOST_GRENADES = 4;  // other players' devices accept no more hits on one vehicle

    Ref<Grenade> grenadeTemplate;
    std::vector<Shared<AudioClip>> shotSounds;
    int grenadesAmount = 3;
    float throwDelay = 0.33f;  // seconds

    unsigned HitMask() const { return hitMask; }
    void SendDamage(const Ref<Grenade>& grenade);  // called by each grenade that explodes; does damage only on the owner's device

    void WhenDestroyed() override;
    void CheckContent() override;

protected:
    void SetUp() override;

private:
    void SetTargetPosition();
    void ThrowGrenades();  // creates them all; Throwing throws one after the other
    void Throwing();
    void DestroyIfDamageSent(const Ref<Grenade>& grenade);
    void OnTankKilled(const Kill& kill);

    Vec3 aimPosition;
    std::deque<Ref<Grenade>> initialGrenades;   // not thrown yet
    std::vector<Ref<Grenade>> throwedGrenades;  // in flight
};
