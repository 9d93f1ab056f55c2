#pragma once

#include "game/vehicles/consumables/SuperWeapon.h"

// Fires a stream of small shells for its consumable's duration.
class MachineGun : public SuperWeapon {
public:
    static constexpr int FIRST_SHOTS_AMOUNT = 3;  // these sound different from the rest
    static constexpr auto SHELL_TYPE = GunShellInfo::ShellType::MachineGun;
    static constexpr float LEAST_SHOT_DELAY = 0.09f;  // seconds; other players' devices accept no faster gun

    std::string shellTemplateName;
    std::vector<Shared<AudioClip>> firstShotSounds, moreShotSounds;
    float shotDelay = 0.25f;  // seconds

    void EachFrame() override;
    void CheckContent() override;

protected:
    void SetUp() override;

private:
    void StartShooting();
    bool IsReloaded() const { return Now::time > nextShotTime; }
    Task<> Shoot();
    Vec3 ShotDirection(float shellSpeed) const;
    Vec3 GetCloneShotDirection(float shellSpeed) const;
    void OnTankKilled(const Kill& kill);
    void Shutdown();

    bool isShooting = false;
    int shotCount = 0;
    double nextShotTime = 0;
};
