#pragma once

#include "game/vehicles/gear/VehicleStateDispatcher.h"
#include "game/vehicles/tanks/TankController.h"

class SkidmarksPoint;

// What the tanks of Yselle and Nortage share. Their shells can be seen flying, and every device replays each shot. They leave skid marks,
// and they announce their states, from which other components make sounds and effects.
class ProjectileTankController : public TankController {
public:
    // ---- What its template sets
    Shared<AudioClip> collisionSound, reloadingSound;

    // ---- Life cycle
    Task<> OnNetInstantiate(Ref<NetworkView> view) override;
    void Respawn(Vec3 position, Quat rotation, bool restoreLife) override;

    // ---- The gun
    bool PrimaryFire() override;
    void StartBurst() override;  // announces one shot: each counts as a burst of its own

    // ---- Sounds
    void PlayHitSound(Vec3 point) override;

protected:
    // ---- Driving
    void DrawSkidmarks(bool moves);
    VehicleStateDispatcher stateDispatcher;

    // ---- The gun
    virtual Task<> DoPrimaryFireAsync() { return DoFireAsync(primaryShellInfo.shellTemplateName); }
    Task<> DoFireAsync(std::string shellName);

    // ---- Sounds
    Shared<AudioClip> CollisionSound() const override { return collisionSound; }
    void PlayExplosionSound() override;

private:
    void OnStartBurstAimedFire(const AimedBurst& fire);

    std::vector<Ref<SkidmarksPoint>> skidmarkPoints;
    bool isChoppedSkidmarks = false;  // its marks have ended since it last moved
    double nextReplayTime = 0;        // in game time
    int replayedTargetId = -1;        // the target of another player's shot, because the turret is shown late
};
