#pragma once

#include "game/vehicles/flying/FlightController.h"

class AircraftAnimationController;
class VehicleEffectsControllerHVR;

// A warplane. It always flies forward, as fast as the throttle says. Its gun fires by itself at the nearest enemy in a cone ahead. To
// launch a missile, the player keeps that enemy in the cone for some seconds, and then presses the fire button.
class AircraftController : public FlightController {
public:
    // The first two are defaults, for when the game server sets none: see VehicleController::SpeedRatio and OdometerRatio.
    static constexpr float SPEED_RATIO = 2, ODOMETER_RATIO = 0.04f;
    static constexpr float MAX_SHOOT_ANGLE = 20;                   // degrees between the line of fire and the side of the cone
    static constexpr float AIM_DISTANCE_FACTOR = 1;                // the radar's range divided by the gun's
    static constexpr float STABILIZATION_INPUT_THRESHOLD = 0.01f;  // of the stick

    // ---- What its template sets
    Ref<AircraftAnimationController> animationController;
    float maxInclineAngle = 70;                                                 // degrees by which the hull banks
    float inclineSmooth = 0.03f;                                                // share of the remaining way, each physics step
    float verticalTorqueAcceleration = 2, horizontalTorqueAcceleration = 2.5f;  // rad/s²
    float torqueBrake = 0.1f;                                                   // seconds in which a turn dies down
    float stabilizationDelay = 0.2f;                                            // seconds until the wings begin to level
    float minUnstabilizedAngle = 45;                                            // degrees; a steeper climb or dive keeps its roll
    std::vector<Ref<SceneObject>> rocketLaunchPoints;
    Shared<AudioClip> rocketGuidanceSound;  // loops while a missile is locked on

    // ---- Life cycle
    Task<> OnNetInstantiate(Ref<NetworkView> view) override;
    void EachFrame() override;
    void CheckContent() override;
    Vec3 IndicatorDeltaOffset() const override { return Vec3::Up * 5; }
    int QualityLevel() const;  // of its effects; always 1 for other players' planes, which have simple ones

    // ---- Flight
    void EachPhysicsStep() override { MovePlayer(); }
    void MovePlayer() override;
    void WhenContactBegins(const Contact& contact) override;
    void WhenContactStays(const Contact& contact) override { PushOff(contact); }
    float SpeedRatioLegacy() const override { return SPEED_RATIO; }
    float OdometerRatioLegacy() const override { return ODOMETER_RATIO; }
    virtual float StabilizationInputThreshold() const { return STABILIZATION_INPUT_THRESHOLD; }

    // ---- Aiming
    float MaxShootAngle() const override { return MAX_SHOOT_ANGLE; }
    float MaxAimDistance() const override;
    Ref<VehicleController> GetPossibleTarget();  // the enemy that it would target now

    // ---- The gun
    bool IsRequirePrimaryFire() override;
    bool PrimaryFire() override;
    // The velocity at which a shell meets a moving target. If no shell can, logs an error and returns zero.
    static Vec3 CalculateShotDirection(Vec3 targetPosition, Vec3 targetVelocity, Vec3 shotPosition, float shellSpeed);

    // ---- Missiles
    float MissileAimProgress = 0;                 // locked at 1
    virtual float MissileAimingDuration() const;  // seconds
    bool IsAimedSACLOSMissile() const;
    bool IsRequireSecondaryFire() override;
    void UseSecondaryWeapon(ShellType shellType);  // tells all devices to launch it
    void SecondaryFire(ShellType shellType, int targetId, Vec3 aimPointLocalToTarget) override;

protected:
    Task<> DoPrimaryFireAsync() override;
    void OnTargetAimed(const AimedTarget& aim) override;
    void ApplyAvailability() override;

private:
    // ---- Flight
    void DecideOnStabilization(float y);
    Routine Stabilization();
    void PushOff(const Contact& contact);  // finds the way out when it touches something
    void FlyOff();                         // follows that way until the nose points there
    Vec3 wayOff;                           // zero while it flies freely
    Ref<VehicleEffectsControllerHVR> effectsController;
    bool stabilization = false;  // the wings are being levelled
    Routine stabilizationRoutine;
    float angleToHorizon = 0;  // of the nose, in degrees

    // ---- The gun
    Vec3 GetLocalShotDirection(const Ref<SceneObject>& point, float shellSpeed);
    Vec3 GetCloneShotDirection(const Ref<SceneObject>& point, float shellSpeed);

    // ---- Missiles
    void SetRocketGuidanceAudio();
    void RestartRocketGuidance();
    Routine MissileGuidance();
    void OnSecondaryWeaponUsed(const SecondaryShot& launch);
    Task<> DoSecondaryFireAsync(ShellType shellType, int targetId, Vec3 aimPointLocalToTarget);
    int currentRocketLaunchPointIndex = 0;
    Ref<AudioSource> rocketGuidanceAudio;
    Routine missileGuidanceRoutine;
};
