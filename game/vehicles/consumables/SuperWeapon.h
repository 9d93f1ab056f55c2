#pragma once

#include "engine/sound/AudioClip.h"
#include "game/vehicles/consumables/BattleItem.h"

// A weapon that appears on its owner's vehicle, attacks the owner's target, and disappears.
class SuperWeapon : public BattleItem {
public:
    Ref<SceneObject> shotEffect;

protected:
    void SetUp() override;  // finds its target, and its place on the vehicle
    void PlayShot(const std::vector<Shared<AudioClip>>& sounds, float volume = 1);
    void CountShot(GunShellInfo::ShellType shellType) const;  // for the player's statistics
    // Where to aim so that a shell hits `point` on an enemy that keeps moving.
    Vec3 Ahead(const Ref<VehicleController>& enemy, Vec3 point, float shellSpeed) const;

    Ref<VehicleController> target;  // null when it has left
    Vec3 aimPointLocalToTarget;
    Ref<SceneObject> shotPoint;
    unsigned hitMask = 0;  // everything that its owner may hit, except the owner

private:
    void SetPosition();
};
