#pragma once

#include "game/vehicles/sound/DamageTakenVoiceHandler.h"
#include "game/vehicles/tanks/TankController.h"

class SmartWheelDV;

// The tank of the edition Drovane. It is on the ground as long as any part of it touches terrain.
class TankControllerDV : public TankController {
public:
    Ref<SceneObject> MiddleBottomPoint;  // under the hull; the respawn effect and shields appear there
    Ref<SceneObject> respawnEffect;
    Shared<AudioClip> hitTerrainSound;

    Ref<SceneObject> Suspension();

    Task<> OnNetInstantiate(Ref<NetworkView> view) override;
    void EachFrame() override;
    void Respawn(Vec3 position, Quat rotation, bool restoreLife) override;
    void WhenContactBegins(const Contact& contact) override;
    void WhenContactEnds(const Contact& contact) override;

protected:
    bool CheckIsOnGround() override;
    bool FindsGroundByWheels() const override { return false; }
    void OurVehicleTakeDamage() override;
    void PlayExplosionEffect() override;
    void CollectBoundColliders() override;
    void MissedShootSoundPlay(Vec3 point) override;
    void ShowRespawnEffectIfNeed();

    std::vector<Ref<SmartWheelDV>> smartWheels;  // not among `wheels`; no template has any yet
    float timeWithoutGroundContactMax = 0;       // spare: seconds in the air after which no smart wheel changes any more

private:
    Ref<SceneObject> suspension;
    bool needShowRespawnEffect = true;
    int groundTouchCounter = 0;  // terrain colliders that touch it now
    Audio::VoiceEventHandlers::DamageTakenVoiceHandler damageTakenVoiceHandler;
};
