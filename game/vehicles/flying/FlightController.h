#pragma once

#include "game/vehicles/weapons/HeatingGunController.h"

// What helicopters, warplanes and spaceships share: steering by keys, stick or tilt, a gun that heats up, and turning back at the map's
// edge. This class moves nothing by itself. Each kind builds its flight from the steps defined here.
class FlightController : public HeatingGunController {
public:
    static constexpr float ACCELERATION_RATIO = 3;  // seconds from standstill to full speed
    static constexpr float FASTEST_TURN = 1;        // radians a second, for the player's own vehicle

    // ---- What its template sets
    Ref<SceneObject> shipTransform;   // the visible hull, which banks in turns
    Ref<SceneObject> indicatorPoint;  // for its nameplate; by default the child "IndicatorPoint"
    float minSpeed = 0;               // metres a second
    float acceleration = 5;           // m/s²; the player's own vehicle works it out from its top speed
    float checkOutOfMapDelay = 2;     // seconds between two checks whether it leaves the map
    float stabilizationSpeed = 60;    // degrees a second in turns that it makes by itself
    // Tilts of less than this share of 90 degrees don't steer.
    float accelerometerDeadZone = 0.15f;
    std::vector<Shared<AudioClip>> shotSounds, collisionSounds;
    float minEnginePitch = 1, minEngineVolume = 0.5f, maxEnginePitch = 2.75f, maxEngineVolume = 1.25f;
    Vec3 cameraPosition{0, 5, -20};  // of the chase camera

    // ---- Life cycle
    FlightController();
    Task<> OnNetInstantiate(Ref<NetworkView> view) override;
    void Explode() override;

    void WhenContactBegins(const Contact& contact) override;  // plays a sound
    Shared<AudioClip> CollisionSound() const override;

    // ---- Model
    using VehicleController::ShotPoint;
    using VehicleController::Turret;
    Ref<SceneObject> Turret() override { return turret; }
    Ref<SceneObject> ShotPoint() override;
    Ref<SceneObject> CannonEnd() override;
    Ref<SceneObject> IndicatorPoint() override;

    // ---- Speed
    float CurrentSpeed() const override { return currentSpeed; }
    float TargetSpeed() const { return requiredSpeed; }  // the speed that the throttle asks for
    float AccelerationProgress() const;                  // 0 at standstill, 1 at full speed
    float PureAccelerationProgress() const;              // 0 at its lowest speed, 1 at full speed

    // ---- Controls
    float XAxisControl() override;  // 1: to the right
    float YAxisControl() override;  // 1: nose down
    // How fast the player's keys move the throttle, -1 to 1. For a bot, it is the throttle itself, 0 to 1.
    virtual float ThrottleLevelInputAxis();
    bool FireButtonPressed() const override;
    virtual float GetAccelerometerValForScreenDimmension(bool isHorizontal);  // the device's tilt, used instead of a stick's axis
    virtual float NormalizeAccelerometerAngle(bool isHorizontal);             // -1 to 1
    static int GetAccelerometerAngleForScreenDimension(bool isHorizontal);    // degrees from the calibrated position

    // ---- Weapons
    bool PrimaryFire() override;
    Shared<AudioClip> ShotSound();
    int CalcDamage(int attack, bool critHit) override;

    // ---- Aiming
    float MaxShootAngle() const override { return 20; }       // degrees from the nose
    float HorizAimCapture() const override { return 25.5f; }  // metres to either side; only for spaceships
    static inline float radarRange = 0;                       // metres; set by the radar on the player's screen, and limits the aim

    // ---- The map's edge
    static bool IsFireLesson();                    // in the tutorial; the map's edge then turns nobody back
    static inline bool lastLessonWasFire = false;  // set by BattleTutorial; stays true if the player leaves in that lesson

    // Spare: nothing calls these.
    float VertAimCapture() const override { return 17; }
    bool NeedCorrectAimY() const override { return false; }

protected:
    virtual void OnTankRespawned(int playerId);
    void CalcParameters();  // the acceleration, from its top speed

    static bool IsSteeredByTilt();

    // ---- Speed, for kinds that always fly forward
    void FollowThrottle(float throttle);  // each frame, on its owner's device; 0 to 1
    void FollowOwnersSpeed();             // each frame, on the other devices
    float currentSpeed = 10, requiredSpeed = 1;
    float accelerationDirection = 0;  // -1, 0 or 1

    // ---- The physics step of these kinds
    void FlyAhead(Vec3 drift = {});
    // `yaw` and `pitch` are in rad/s². Once nobody steers any more, a turn dies down in `torqueBrake` seconds.
    void Steer(float yaw, float pitch, float torqueBrake);
    void Bank(float degrees, float share);  // rolls the hull towards this angle, by a share of the remaining way
    float SteeringOfClone() const;          // -1 to 1, to the right; worked out from its turn, because its owner doesn't send it
    Quat TurnNoseToward(Vec3 direction);    // one frame of a turn with level wings; returns the rotation at its end
    // The direction in which it leaves a surface that it touches. `steepness` is the part away from the surface, if the part along it is 1.
    Vec3 TakeWayOff(Vec3 normal, float steepness);
    bool PassBy(const Contact& contact);  // true if it has touched another vehicle, which it then passes above or below

    // ---- Weapons
    virtual Task<> DoPrimaryFireAsync();
    virtual void OnStartBurstFire(const AimedBurst& fire);
    virtual void OnStopBurstFire(const BurstFire& fire);
    void BeginBurstWith(ShellType shellType);  // its owner has started to fire
    // Launches a shell that is already in place, with flash and animation. The caller plays the sound.
    void Launch(const Ref<Shell>& shell, const Ref<SceneObject>& point, ShellType shellType, int damage, int victimId);

    // ---- The map's edge
    virtual Routine CheckOutOfMap();
    virtual Routine RotateToMapCenter();
    bool IsLeavingMap();           // beyond the outer bounds and heading away; also updates worldMapCenterDirection
    bool outOfMapRotated = false;  // it has been turned back and needs no more warnings
    Vec3 worldMapCenterDirection;

private:
    static void CalibrateIfNeverDone();
    void OnQualityLevelChanged();
    bool IsHeadingAway();

    Ref<SceneObject> cannonEnd;
    Vec3 touched;  // the sum of the normals of surfaces that it touched lately; older touches count less
    double touchedAt = 0, soundedAt = 0, passesUntil = 0;  // game time; `soundedAt` is the last contact's, heard or not
    float passing = 0;                                     // metres a second upwards, while it slips past another vehicle

    float damageLeft = 0;  // the fraction of a point left over from the last hit, added to the next one
};
