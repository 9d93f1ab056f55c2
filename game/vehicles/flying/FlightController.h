#pragma once

#include "game/vehicles/weapons/HeatingGunController.h"

class InterfaceCamera;

// What helicopters, warplanes and spaceships share: steering by keys, stick or tilt, a gun that heats, the watch on the map's
// edge. It moves nothing by itself; each kind makes its flight of the steps that it finds here.
class FlightController : public HeatingGunController {
public:
    static constexpr float ACCELERATION_RATIO = 3;  // seconds from standstill to full speed
    static constexpr float FASTEST_TURN = 1;        // radians a second, of the player's own vehicle

    // ---- What its template sets
    Ref<SceneObject> shipTransform;   // the hull that is seen; it banks in turns
    Ref<SceneObject> indicatorPoint;  // of its nameplate; none: the child "IndicatorPoint"
    float minSpeed = 0;               // metres a second
    float acceleration = 5;           // the player's own vehicle reckons it from its speed
    float checkOutOfMapDelay = 2;     // seconds between two looks at where the map's edge is
    float stabilizationSpeed = 60;    // degrees a second of the turns that it makes by itself
    float accelerometerDeadZone = 0.15f;
    std::vector<Shared<AudioClip>> shotSounds, collisionSounds;
    float minEnginePitch = 1, minEngineVolume = 0.5f, maxEnginePitch = 2.75f, maxEngineVolume = 1.25f;
    Vec3 cameraPosition{0, 5, -20};  // of the camera that chases it

    // ---- Its life
    Task<> OnNetInstantiate(Ref<NetworkView> view) override;
    void Explode() override;

    void WhenContactBegins(const Contact& contact) override;  // plays a sound

    // ---- Its model
    using VehicleController::ShotPoint;
    using VehicleController::Turret;
    Ref<SceneObject> Turret() override { return turret; }
    Ref<SceneObject> ShotPoint() override;
    Ref<SceneObject> CannonEnd() override;
    Ref<SceneObject> IndicatorPoint() override;

    // ---- Speed
    float CurrentSpeed() const override { return currentSpeed; }
    float TargetSpeed() const { return requiredSpeed; }  // that the throttle asks for
    float AccelerationProgress() const;                  // 0 at standstill, 1 at full speed
    float PureAccelerationProgress() const;              // 0 at its lowest speed, 1 at full speed

    // ---- Controls
    float XAxisControl() override;  // 1: to the right
    float YAxisControl() override;  // 1: nose down
    virtual float ThrottleLevelInputAxis();
    bool FireButtonPressed() const override;
    virtual float GetAccelerometerValForScreenDimmension(bool isHorizontal);  // the tilt, in place of a stick's axis
    virtual float NormalizeAccelerometerAngle(bool isHorizontal);             // -1 to 1
    static int GetAccelerometerAngleForScreenDimension(bool isHorizontal);    // degrees from how the device was calibrated

    // ---- Weapons
    bool PrimaryFire() override;
    Shared<AudioClip> ShotSound();
    int CalcDamage(int attack, bool critHit) override;

    // ---- Aiming
    float MaxShootAngle() const override { return 20; }       // degrees from the nose
    float VertAimCapture() const override { return 17; }      // metres above and below the gun's line,
    float HorizAimCapture() const override { return 25.5f; }  // and beside it
    void MoveStaticGunsight();                                // each frame, for the player's own

    // ---- The map's edge
    static bool IsFireLesson();  // in the tutorial: the map's edge then turns nobody back

    // Spare: nothing calls these.
    float CorrectionTime() const override { return 0.5f; }
    bool NeedCorrectAimY() const override { return false; }

protected:
    virtual void OnTankRespawned(int playerId);
    void CalcParameters();  // the acceleration, from its top speed
    void SetEngineNoise(float ratio) override;

    static bool IsSteeredByTilt();

    // ---- Speed, of kinds that always fly ahead
    void FollowThrottle(float throttle);  // each frame for its owner; 0 to 1
    void FollowOwnersSpeed();             // each frame for the others
    float currentSpeed = 10, requiredSpeed = 1;
    float accelerationDirection = 0;  // -1, 0 or 1

    // ---- Their physics step
    void FlyAhead(Vec3 drift = {});
    // `yaw` and `pitch` in radians a second, each second. A turn that is steered no more dies down in `torqueBrake` seconds.
    void Steer(float yaw, float pitch, float torqueBrake);
    void Bank(float degrees, float share);  // one step of the hull's roll to this angle: a share of the way
    Quat TurnNoseToward(Vec3 direction);    // one frame of a turn with level wings; returns the rotation it leads to
    // The direction in which it leaves a surface that it touches. `steepness` is the part away from the surface, for 1 along it.
    Vec3 TakeWayOff(Vec3 normal, float steepness);
    bool PassBy(const Contact& contact);  // true if it has touched another vehicle: it then slips above or below that one

    // ---- Weapons
    virtual Task<> DoPrimaryFireAsync();
    virtual void OnStartBurstFire(const BurstFire& fire);
    virtual void OnStopBurstFire(const BurstFire& fire);
    void BeginBurstWith(ShellType shellType);  // its owner has told that it fires
    // Flash, animation and start of a shell that stands at its point; the caller makes the sound.
    void Launch(const Ref<Shell>& shell, const Ref<SceneObject>& point, ShellType shellType, int damage, int victimId);

    // ---- Aiming, of kinds that capture what lies in a cone ahead
    void SetAimLimits();
    void AimInCone();
    // These two take the greatest distance, and set it to that of the vehicle.
    bool TargetCanBeCaptured(const Ref<VehicleController>& vehicle, float& sqrDistance);
    Ref<VehicleController> NearestInCone(float& sqrDistance);
    float sqrMaxAimDistance = 0, minAimAngleCos = 1;

    // ---- The map's edge
    virtual Routine CheckOutOfMap();
    virtual Routine RotateToMapCenter();
    bool IsLeavingMap();           // beyond the outer bounds and heading away; it refreshes the direction to the centre
    bool outOfMapRotated = false;  // it has been turned back, and needs no more warning
    Vec3 worldMapCenterDirection;

private:
    static void CalibrateIfNeverDone();
    void OnQualityLevelChanged();
    bool IsHeadingAway();

    Ref<SceneObject> cannonEnd;
    Ref<InterfaceCamera> camera2d;
    Vec3 touched;  // the sum of the normals of the surfaces that it has touched lately; the older the touch, the less it counts
    double touchedAt = 0, soundedAt = 0, passesUntil = 0;
    float passing = 0;  // metres a second upwards, while it slips past another vehicle

    float damageLeft = 0;  // the fraction of a point that the last hit on it left over, for the next one
};
