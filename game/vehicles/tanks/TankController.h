#pragma once

#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/gear/Footing.h"

class Wheel;

// A tank. It slides over the ground at the speed that its tracks would give it, and its gun hits the target instantly.
class TankController : public VehicleController {
public:
    static constexpr float MOVEMENT_SPEED_THRESHOLD = 0.01f;  // driving or turning faster than this counts as activity
    static constexpr float SKIDMARK_SPEED_THRESHOLD = 0.5f;   // slower tanks leave no marks

    // ---- What its template sets
    Ref<SceneObject> tankHitTemplate, terrainHitTemplate;  // effects of a shot that hits a vehicle, or anything else
    Ref<SceneObject> tracerTemplate;                       // the shell in flight; may be missing
    std::vector<Shared<AudioClip>> collisionSounds;        // with other vehicles
    float acceleration = INFINITY;                         // m/s²; the lower, the heavier it feels
    bool flashFollows = true, flashTurns = false;          // the muzzle's flash moves with it, and also turns with it

    // ---- Life cycle
    void WhenWoken() override;
    Task<> OnNetInstantiate(Ref<NetworkView> view) override;
    void CheckContent() override;

    // ---- Model
    using VehicleController::ShotPoint;
    using VehicleController::Turret;
    Ref<SceneObject> Turret() override;
    Ref<SceneObject> ShotPoint() override;
    Ref<SceneObject> CannonEnd() override;
    Ref<SceneObject> IndicatorPoint() override;
    Ref<SceneObject> CritZones() override;
    Ref<SceneObject> Bumper() override;

    // ---- Driving
    void EachPhysicsStep() override { MovePlayer(); }
    void MovePlayer() override;
    bool IsOnGround();                                           // checked once a frame; always true if another device runs it
    virtual float RotationSpeed();                               // as the player asks for it; Drive turns it into radians a second
    virtual float ZoomRotationSpeed();                           // the same while the camera is zoomed
    float OdometerRatioLegacy() const override { return 1.5f; }  // for when the game server sets none
    float SpeedRatioLegacy() const override;
    void WhenContactBegins(const Contact& contact) override;
    void WhenContactStays(const Contact& contact) override;

    // ---- The gun
    bool PrimaryFire() override;
    float MaxShootAngle() const override { return 30; }  // degrees up and down

    // Spare: nothing calls it.
    void BoundPointsToList(std::vector<Vec3>& points) override;

protected:
    void Drive(float throttle);                               // for one step; -1 to 1
    virtual Vec3 OnSlope(Vec3 velocity) { return velocity; }  // what a slope leaves of it, in world space
    bool IsBackwardInverted() const;                          // the player wants to steer like a car in reverse
    virtual bool CheckIsOnGround();
    virtual bool FindsGroundByWheels() const { return true; }
    Shared<AudioClip> CollisionSound() const override;

    bool UseGun();            // false while it reloads
    virtual void SendShot();  // decides what the shot hits, and sends it to every device
    Physics::Hit ShotAlong(Vec3 direction);
    void SendHit(const Physics::Hit& hit, Vec3 direction);
    virtual void MissedShootSoundPlay(Vec3 point) {}
    virtual void DrawShoot();  // at the muzzle

    float curSpeed = 0;             // of the tracks, metres a second
    float curMaxRotationSpeed = 0;  // as asked for in this step
    Footing footing;
    std::vector<Ref<Wheel>> wheels;

private:
    void DrawTracer(Vec3 to);
    void CollectBodyBoundPoints();
    void SendHitOn(const Ref<VehicleController>& victim, Vec3 point, bool critical);
    void Shoot(int victimId, Vec3 position, int damage, CallInfo call);  // `victimId` is 0 if the shot hit no vehicle
    bool TakeShot(const Ref<VehicleController>& victim, int damage);

    Ref<SceneObject> cannonEnd, indicatorPoint, critZones, bumper;  // once found
    CachedValueFrame<bool> cachedIsOnGround;
    std::vector<Vec3> bodyBoundPoints;  // in the body's local space
};
