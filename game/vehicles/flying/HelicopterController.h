#pragma once

#include "game/foundation/events/EventOf.h"
#include "game/vehicles/flying/FlightController.h"

class HelicopterAnimationController;
class ParticleSystemWrapper;

// The vehicle of the edition Morkane. It hovers: four smoothed axes set its velocity, and it leans into its motion. One button fires its
// gun and its guided missiles. When it is shot down, it stays in play and falls until it touches something.
class HelicopterController : public FlightController {
public:
    static constexpr float SPEED_RATIO = 7.5f;       // the catalogue's speed that equals one metre a second
    static constexpr float ODOMETER_RATIO = 0.025f;  // a default, for when the game server sets none
    static constexpr float MAX_SHOOT_ANGLE = 25;     // degrees from its nose within which it finds a target
    static constexpr float AIM_DISTANCE_RATIO = 1;   // times the radar's range

    // ---- What its template sets
    Ref<SceneObject> ircmLaunchPoint;                  // for flares
    Ref<SceneObject> targetPoint;                      // where others aim at it
    std::vector<Ref<SceneObject>> rocketLaunchPoints;  // used in turn
    Ref<HelicopterAnimationController> animationController;
    Ref<SceneObject> fireEffect, smokeEffect;  // show its damage
    Shared<AudioClip> rocketThreatSound, shootingSound, shootingEndSound;

    // x is sideways, y up, z forward.
    float xSpeedRatio = 0.7f, ySpeedRatio = 0.55f, zSpeedRatio = 0.7f;               // shares of its top speed
    float xInertionRatio = 0.035f, yInertionRatio = 0.25f, zInertionRatio = 0.015f;  // how quickly an axis follows its control
    float rotationInertionRatio = 0.2f;
    float yAccelerationRatio = 0.15f;                            // a further factor on yInertionRatio
    float maxInclineRatio = 0.4f;                                // the tangent of its lean at full speed
    float rotationInclineRatio = 0.5f;                           // the share of that lean which a turn causes
    float inclineSmooth = 0.03f;                                 // share of the remaining way to that attitude, each physics step
    float minDistanceToObstacle = 10;                            // metres ahead and above, to the terrain and to the map's bounds
    float shakingVelocity = 0.002f, xShakingVelocity = 0.0005f;  // radians a second that a physics step may add

    // ---- Life cycle
    Task<> OnNetInstantiate(Ref<NetworkView> view) override;
    void Respawn(Vec3 position, Quat rotation, bool restoreLife) override;
    void EachPhysicsStep() override;
    void EachFrame() override;

    // ---- Model
    Vec3 TargetPoint() const override;
    Vec3 IndicatorDeltaOffset() const override { return Vec3::Up * 5; }

    // ---- The pilot's controls. XAxisControl turns it
    float YAxisControl() override;                         // forward
    float XAxisAltControl() override;                      // sideways
    float YAxisAltControl() override;                      // climb
    float ThrottleLevelInputAxis() override { return 0; }  // keys leave the throttle alone: they climb by YAxisAltControl
    bool FireButtonPressed() const override;
    bool IRCMButtonPressed() const;
    bool IsRequirePrimaryFire() override;
    bool IsRequireSecondaryFire() override;
    bool IsRequireIRCMLaunch();

    // ---- Flight. Each call moves an axis one step towards its control, so how often they are called affects how it flies
    float XAxisAcceleration() override;
    float YAxisAcceleration() override;
    float XAxisAltAcceleration();
    float YAxisAltAcceleration();
    void MovePlayer() override;
    float SpeedRatioLegacy() const override { return SPEED_RATIO; }
    float OdometerRatioLegacy() const override { return ODOMETER_RATIO; }

    // ---- Aiming and weapons
    float MaxShootAngle() const override { return MAX_SHOOT_ANGLE; }
    float MaxAimDistance() const override;
    bool PrimaryFire() override;
    void StopBurst() override;
    void UseSecondaryWeapon(ShellType shellType);  // if the weapon is ready, all devices fire it
    void SecondaryFire(ShellType shellType, int targetId, Vec3 aimPointLocalToTarget) override;
    bool IsTargetOfSACLOS() const { return !threats.empty(); }

    // ---- The crash
    bool IsCrashing() override;
    void IsCrashing(bool value) override;  // ignored unless this device runs it
    Vec3 LastPositionAlive;                // where its crash began
    void WhenContactBegins(const Contact& contact) override;
    void WhenContactStays(const Contact& contact) override;
    void WhenContactEnds(const Contact& contact) override;

protected:
    Routine CheckOutOfMap() override { co_return; }  // walls keep it in
    void OnIamMaster() override;
    void ApplyAvailability() override;
    void OnTargetAimed(const AimedTarget& aim) override;
    void OnStartBurstFire(const AimedBurst& fire) override;
    void OnStopBurstFire(const BurstFire&) override {}  // OnStopBurstAimedFire replaces it
    void OnVehicleTakesDamage(const TakenHit& hit) override;
    void OnArmorGone(int, ShellType) override {}  // it is destroyed when its crash ends

private:
    // ---- Flight
    float Accelerate(float oldValue, float newValue, float step, float ratio) const;
    Quat WantedAttitude();
    void AvoidObstacles();
    void FollowPilot();
    float xAxisAcceleration = 0, yAxisAcceleration = 0, xAxisAltAcceleration = 0, yAxisAltAcceleration = 0;
    unsigned layerMask = 0;  // of obstacles

    // ---- Weapons
    void PrepareWeaponSounds();
    void FireGun();
    Quat GunRotation(const Ref<SceneObject>& point);
    using FlightController::DoPrimaryFireAsync;
    Task<> DoPrimaryFireAsync(Ref<SceneObject> point, Quat rotation);
    Task<> DoSecondaryFireAsync(ShellType shellType, int targetId);
    void EndShootingSound();
    void OnStopBurstAimedFire(const AimedBurst& fire);
    void OnSecondaryWeaponUsed(const SecondaryShot& shot);
    void OnWeaponReloaded(const AboutWeapon& weapon);
    bool CanLaunchMissile();
    int currentRocketLaunchPointIndex = 0;
    Ref<AudioSource> shootingAudio;

    // ---- Incoming missiles
    void OnShellStateChanged(const ShellFlight& shell);
    void OnMissileThreat(bool isThreatened);
    void OnIRCMLaunched();
    void AdviseFlare();
    void ForgetThreats();
    std::map<int, int> threats;  // by the missile's id: the player who fired it
    Ref<AudioSource> rocketThreatAudio;

    // ---- Damage, and its effects
    bool IsMortallyHit() const;
    void OnVehicleCrashing(int playerId);
    void OnHelicopterKilled(EventId id, EventInfo* info);
    Routine Crashing();
    Routine Shaking();
    bool ShowsEffects() const;
    void OnHelicopterHealthChanged() { SetDamageEffects(); }
    void SetDamageEffects();
    void AssignEnvironmentEffects();
    void SetWaterEffects();
    bool isCrashing = false;
    bool isShotDown = false;  // this has been announced to all devices in this life
    int lastAttackerId = 0;   // before the crash began
    Routine crashingRoutine;
    Ref<ParticleSystemWrapper> waterTrailEffect;
    int qualityLevel = 1;  // of its effects; other players' helicopters always have 1
};
