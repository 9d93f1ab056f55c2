#pragma once

#include "game/vehicles/base/VehicleController.h"

// A tank: it slides over the ground with the speed that its tracks would give it, and its gun hits at once what it aims at.
class TankController : public VehicleController {
public:
    Ref<SceneObject> tankHitTemplate, terrainHitTemplate;  // effects of a shot that hits a vehicle, or anything else
    std::vector<Shared<AudioClip>> collisionSounds;        // with other vehicles
    float acceleration = 20;                               // metres a second, each second: how heavy it feels

    void WhenWoken() override;
    void EachPhysicsStep() override { MovePlayer(); }
    void MovePlayer() override;
    bool PrimaryFire() override;

    virtual bool IsOnGround() = 0;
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
    virtual void MissedShootSoundPlay(Vec3 point) {}
    virtual void DrawShoot();  // at the muzzle

private:
    void Shoot(int victimId, Vec3 position, int damage, CallInfo call);
    Physics::Hit ShotAhead();  // what lies in the gun's way

    float curSpeed = 0;                                                                // of the tracks, metres a second
    Ref<SceneObject> turret, shotPoint, cannonEnd, indicatorPoint, critZones, bumper;  // once found
};
