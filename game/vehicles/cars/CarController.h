#pragma once

#include <optional>

#include "game/vehicles/gear/Footing.h"
#include "game/vehicles/weapons/HeatingGunController.h"

class EngineController;
class TransmissionController;

// A car. Its wheels don't drive it: each step gives it the speed and the turn that its engine and brakes ask for, and keeps a share of its
// sideways speed. Its gun fires by itself at a target nearby; the fire button launches a rocket.
class CarController : public HeatingGunController {
public:
    static constexpr int MIN_GROUND_CONTACTS = 2;   // it needs more than these to be on the ground
    static constexpr float INPUT_THRESHOLD = 0.5f;  // steering harder than this gives full throttle
    static constexpr float MAX_SHOOT_ANGLE = 45;    // degrees
    // Metres to either side of the line of fire within which it finds a target.
    static constexpr float HORIZONTAL_AUTO_AIM = 3.25f;
    static constexpr float VERTICAL_AUTO_AIM = 20, CORRECTION_TIME = 0.8f;  // spare
    static constexpr ShellType SECONDARY_WEAPON_SHELL = ShellType::Missile_Med;

    // ---- What its template sets: parts and sounds
    Ref<SceneObject> cannonEnd, indicatorPoint, bumper, critZones;
    std::vector<Ref<SceneObject>> rocketLaunchPoints;
    Ref<Collider> bodyCollider, turretCollider;  // the car is hidden while the camera is inside one of them
    Ref<EngineController> engineController;
    Ref<TransmissionController> transmissionController;
    Shared<AudioClip> stuckSound, skidSound;  // played when it comes to rest, and while its tyres are locked
    std::vector<Shared<AudioClip>> crashSounds, jumpSounds;
    float maxEnginePitch = 1.7f, maxEngineVolume = 1.8f;

    // ---- How it drives. An "acceleration ratio", like brakingRatio, is the share of the way to the wanted value that it goes in one step
    float speedRatio = 10;                       // the catalogue's speed that equals one metre a second
    float climbingResistanceQualifier = 0.009f;  // what a climb costs; FindSpeed has the formula
    Vec3 newCenterOfMass;                        // replaces centerOfMass once it drives
    float accelerationRatio = 0.5f, brakingRatio = 0.045f;
    float backwardsRatio = 0.65f;                                           // share of its speed
    float rotationRatio = 0.15f, brakeRotationRatio = 0.5f;                 // radians that it turns in a metre, at full lock
    float backwardsRotationRatio = 2.15f, tankTurningRotationRatio = 1.5f;  // multiply that
    float rotationAccelerationRatio = 0.1f, brakeRotationAccelerationRatio = 0.2f, tankTurningRotationAccelerationRatio = 0.8f;
    float driftRatio = 0.955f, brakeDriftRatio = 0.980025f;  // share of its sideways speed that a step leaves
    float arcadePoliceTurningAccelerationThreshold = 0.8f;   // share of its top speed above which a hand-brake turn locks the wheels

    // ---- Life cycle
    CarController();
    Task<> OnNetInstantiate(Ref<NetworkView> view) override;
    void EachFrame() override;
    void EachPhysicsStep() override;
    void Respawn(Vec3 position, Quat rotation, bool restoreLife) override;
    void CheckContent() override;

    // ---- Model
    using VehicleController::ShotPoint;
    using VehicleController::Turret;
    Ref<SceneObject> Turret() override;
    Ref<SceneObject> ShotPoint() override;
    Ref<SceneObject> CannonEnd() override { return cannonEnd; }
    Ref<SceneObject> IndicatorPoint() override { return indicatorPoint; }
    Ref<SceneObject> CritZones() override { return critZones; }
    Ref<SceneObject> Bumper() override { return bumper; }

    // ---- Driving
    void MovePlayer() override;
    void WhenContactBegins(const Contact& contact) override;
    void WhenContactStays(const Contact& contact) override;
    void WhenContactEnds(const Contact& contact) override;
    bool IsOnGround() const { return isOnGround; }
    bool IsBraking() const { return isBraking; }  // the throttle asks for the other direction than the engine's
    bool IsHandBraking() const { return isHandBraking; }
    bool IsTankTurning() const { return isTankTurning; }  // on the spot
    float JoystickXAxis() const { return joystickXAxis; }
    float HorizontalTransformVelocity() const { return horizontalTransformVelocity; }  // metres in the last step
    float AccelerationProgress() const;                                                // share of the top speed on this slope
    float CurrentSpeed() const override { return currentSpeed; }
    float OdometerRatioLegacy() const override { return 1; }
    float SpeedRatioLegacy() const override { return speedRatio; }

    // ---- How other devices show it
    void AnimateClone() override;

    // ---- Weapons
    bool FireButtonPressed() const override;
    bool IsRequirePrimaryFire() override;
    bool IsRequireSecondaryFire() override;
    bool PrimaryFire() override;
    void UseSecondaryWeapon();                                                      // tells all devices to launch a rocket
    void SecondaryFire(ShellType shellType, int targetId, Vec3 aimPoint) override;  // without a target, in world space
    float MaxShootAngle() const override { return MAX_SHOOT_ANGLE; }
    float HorizAimCapture() const override { return HORIZONTAL_AUTO_AIM; }

    // Spare: nothing calls these.
    float VertAimCapture() const override { return VERTICAL_AUTO_AIM; }
    float CorrectionTime() const override { return CORRECTION_TIME; }

private:
    // ---- A step of driving, in this order
    void ReadControls();
    void ApplyBrakes();
    void FindSpeed();
    void StopWhenHeld();
    void PlayDrivingSounds();
    void DriveOnGround();
    void MeasureTravel();
    bool AnyBrake() const { return isBraking || isHandBraking; }

    // ---- Weapons
    Task<> Launch(Ref<SceneObject> point, GunShellInfo shellInfo, int damage, int victimId, std::optional<Vec3> end = {});
    Vec3 StraightAhead();
    bool HasLauncher() const { return secondaryShellInfo.type == SECONDARY_WEAPON_SHELL; }
    void OnTargetAimed(const AimedTarget& aim) override;
    void OnStartBurstFire(const AimedBurst& fire);
    void OnStopBurstFire(const BurstFire& fire);
    void OnSecondaryWeaponUsed(const SecondaryShot& shot);

    // ---- Sounds
    void SetSkidAudio();
    Shared<AudioClip> CollisionSound() const override;

    // What the driver asks for.
    float joystickXAxis = 0, joystickYAxis = 0;
    bool isBrakeButtonPressed = false, isBraking = false, isHandBraking = false, isMovingBackwards = false;
    bool isTankTurning = false, isArcadePoliceTurning = false;  // turns on the spot; swings round, with the brake held

    // The result, in metres and radians a second.
    float affectedByTerrainSpeed = 0;           // top speed on this slope
    float affectedByTerrainAvailableSpeed = 0;  // what the engine offers on this slope
    float currentSpeed = 0, currentRotationSpeed = 0;

    // How it really moved, in metres a step.
    int groundContacts = 0;
    bool isOnGround = false;
    bool isFallen = false;   // it has just dropped or landed
    bool isStanding = true;  // without throttle
    float horizontalTransformVelocity = 0, verticalTransformVelocity = 0;
    float deltaHorizontalTansformVelocity = 0;  // change since the last step
    Footing footing;

    int currentRocketLaunchPointIndex = 0, currentTargetId = -1;
    Ref<AudioSource> skidAudio;
};
