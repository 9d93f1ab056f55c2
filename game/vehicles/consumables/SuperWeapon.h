#pragma once

#include "engine/sound/AudioClip.h"
#include "game/vehicles/consumables/BattleItem.h"

// A weapon that appears on its owner's vehicle, attacks what he aimed at, and goes.
class SuperWeapon : public BattleItem {
public:
    Ref<SceneObject> shotEffect;

protected:
    void SetUp() override;  // finds its target and takes its place
    void PlayShot(const std::vector<Shared<AudioClip>>& sounds, float volume = 1);
    void CountShot(GunShellInfo::ShellType shellType) const;  // for the player's statistics
    // Where to aim so that a shell meets `point` on an enemy that drives on meanwhile.
    Vec3 Ahead(const Ref<VehicleController>& enemy, Vec3 point, float shellSpeed) const;

    Ref<VehicleController> target;  // none when it has left
    Vec3 aimPointLocalToTarget;
    Ref<SceneObject> shotPoint;
    unsigned hitMask = 0;  // all that its owner may hit, but not himself

private:
    void SetPosition();
};
