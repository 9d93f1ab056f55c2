#pragma once

#include "game/vehicles/VehicleController.h"

// A tank: it slides over the ground with the speed that its tracks would give it, and its gun hits at once what it aims at.
class TankController : public VehicleController {
public:
    Ref<SceneObject> tankHitTemplate, terrainHitTemplate;  // effects of a shot that hits a vehicle, or anything else
    std::vector<Shared<AudioClip>> collisionSounds;        // with other vehicles

    Task<> OnNetInstantiate(Ref<NetworkView> view) override;
    void EachPhysicsStep() override { MovePlayer(); }
    void MovePlayer() override;
    bool PrimaryFire() override;

    bool IsOnGround();
    virtual float RotationSpeed();      // as the player asks for it; MovePlayer turns it into radians
    virtual float ZoomRotationSpeed();  // the same while the camera is zoomed

    Ref<SceneObject> Turret() override;
    Ref<SceneObject> ShotPoint() override;
    Ref<SceneObject> CannonEnd() override;
    Ref<SceneObject> IndicatorPoint() override;
    Ref<SceneObject> CritZones() override;
    Ref<SceneObject> Bumper() override;
    float OdometerRatioLegacy() override { return 1.5f; }
    float SpeedRatioLegacy() override;
    float MaxShootAngle() override { return 30; }

    void WhenContactBegins(const Contact& contact) override;

protected:
    virtual Shared<AudioClip> CollisionSound();
    virtual void MissedShootSoundPlay(Vec3 point) {}
    virtual bool CheckIsOnGround();
    virtual void DrawShoot();  // at the muzzle
};
