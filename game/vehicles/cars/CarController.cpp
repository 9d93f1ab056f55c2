// A car's life, its weapons and its sounds.

#include "game/vehicles/cars/CarController.h"

#include "engine/animation/Animation.h"
#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/sound/AudioSource.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/foundation/tools/DT.h"
#include "game/link/profile/ProfileInfo.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/base/PlayerControls.h"
#include "game/vehicles/cars/EngineController.h"
#include "game/vehicles/gear/TransmissionController.h"
#include "game/vehicles/gear/Wheel.h"
#include "game/vehicles/shells/Shell.h"
#include "game/vehicles/sound/VehicleSounds.h"
#include "game/vehicles/weapons/AimingController.h"
#include "game/world/effects/EffectPoolDispatcher.h"

SCENE_CLASS(CarController, HeatingGunController, cannonEnd, indicatorPoint, rocketLaunchPoints, bumper, critZones, bodyCollider,
            turretCollider, engineController, transmissionController, stuckSound, skidSound, crashSounds, jumpSounds, speedRatio,
            climbingResistanceQualifier, newCenterOfMass, maxEnginePitch, maxEngineVolume, accelerationRatio, backwardsRatio, brakingRatio,
            rotationRatio, backwardsRotationRatio, brakeRotationRatio, rotationAccelerationRatio, brakeRotationAccelerationRatio,
            driftRatio, brakeDriftRatio, tankTurningRotationRatio, tankTurningRotationAccelerationRatio,
            arcadePoliceTurningAccelerationThreshold)

namespace {
// Every car is heard, whoever drives it.
class CarSounds : public VehicleSounds {
public:
    explicit CarSounds(CarController& car) : VehicleSounds(car), car(car) {}

    void SetEngineNoise(float load) override { RevEngine(load, {1, 1}, {car.maxEnginePitch, car.maxEngineVolume}); }

protected:
    void SetEngineAudio() override { engineAudio = AddLoopForAll(car.engineSound, DEFAULT_SOUND_DISTANCE); }
    void SetTurretAudio() override {
        constexpr float TURRET_SOUND_DISTANCE = 25;
        turretAudio = AddLoopForAll(car.turretRotationSound, TURRET_SOUND_DISTANCE);
    }

private:
    CarController& car;
};
}

CarController::CarController() {
    aimingController = std::make_unique<AimingController>(this, HORIZONTAL_AUTO_AIM);
    sounds = std::make_unique<CarSounds>(*this);
    gunHeatPerShot = 0.045f;
    coolingSpeed = 0.25f;
}

Task<> CarController::OnNetInstantiate(Ref<NetworkView> view) {
    // It may touch the ground before it is ready, and those contacts must count.
    if (terrainLayer == 0) terrainLayer = Layers::Named("Terrain");
    co_await VehicleController::OnNetInstantiate(view);
    if (!Alive() || !IsInitialized()) co_return;

    secondaryShellInfo = GunShellInfo::GetShellInfoForType(SECONDARY_WEAPON_SHELL);
    weapons.emplace(SECONDARY_WEAPON_SHELL, Weapon(this, SECONDARY_WEAPON_SHELL)).first->second.InstantReload();
    shootAnimation = object.Get<Animation>();
    SetSkidAudio();
    Dispatcher::Subscribe(EventId::SecondaryWeaponUsed, this, &CarController::OnSecondaryWeaponUsed);
    Dispatcher::Subscribe(EventId::StartBurstAimedFire, this, &CarController::OnStartBurstFire);
    Dispatcher::Subscribe(EventId::StopBurstFire, this, &CarController::OnStopBurstFire);
}

void CarController::EachFrame() {
    if (!IsInitialized()) return;
    VehicleController::EachFrame();
    if (!IsAvailable()) {
        if (skidAudio) skidAudio->Stop();  // it may have been destroyed in a slide
        return;
    }
    if (IsMine() && IsRequireSecondaryFire()) UseSecondaryWeapon();
    if (burst) PrimaryFire();  // for other players' cars, whose owners only send the start and the end of a burst
}

void CarController::EachPhysicsStep() {
    if (!NetView || !IsAvailable()) return;
    if (IsMine()) return MovePlayer();
    AnimateClone();
}

// Stops the engine. Otherwise the car would drive off at the speed that it had when it was destroyed.
void CarController::Respawn(Vec3 position, Quat rotation, bool restoreLife) {
    VehicleController::Respawn(position, rotation, restoreLife);
    if (!IsMine()) return;
    engineController->Stop();
    currentSpeed = currentRotationSpeed = horizontalTransformVelocity = verticalTransformVelocity = 0;
}

void CarController::CheckContent() {
    if (!object.Child("Body")) return;  // a base template, which others complete
    const std::pair<const char*, bool> parts[] = {
        {"a turret with its shot point", ShotPoint() && cannonEnd},
        {"a muzzle", !shootEffectPoints.empty()},
        {"a rocket launch point", !rocketLaunchPoints.empty()},
        {"its engine or transmission", engineController && transmissionController},
        {"its wheels", std::ssize(object.GetBelow<Wheel>(HiddenToo)) > MIN_GROUND_CONTACTS},
        {"a contact for each wheel", object.Get<RigidBody>() && object.Get<RigidBody>()->contactForEachPart},
        {"the camera's anchors", ForCam() && lookPoint},
        {"the sound of its engine or tyres", engineSound && skidSound},
    };
    for (const auto& [part, isThere] : parts)
        if (!isThere) DT::LogError(&object, "The car lacks {0}", part);
}

Ref<SceneObject> CarController::Turret() {
    if (!turret) turret = object.Child("Body/Turret");
    return turret;
}

Ref<SceneObject> CarController::ShotPoint() {
    if (!shotPoint) shotPoint = object.Child("Body/Turret/ShotPoint");
    return shotPoint;
}

// ---- Weapons

bool CarController::FireButtonPressed() const {
    const auto pressed = continuousFire ? &PlayerControls::GetButton : &PlayerControls::GetButtonDown;
    return pressed("Fire1") || (ProfileInfo::isFireOnDoubleTap && pressed("Double Tap"));
}

bool CarController::IsRequirePrimaryFire() {
    constexpr float MAX_AUTOFIRE_DISTANCE_SQR = 60 * 60;
    return TargetAimed() && !PlayerControls::AreTaken() &&
           (TargetPosition() - object.Position()).LengthSquared() < MAX_AUTOFIRE_DISTANCE_SQR;
}

bool CarController::IsRequireSecondaryFire() {
    return HasLauncher() && FireButtonPressed() && !PlayerControls::AreTaken();
}

bool CarController::PrimaryFire() {
    if (!RegisterGunShot()) return false;
    // Attack() is a whole number. Whole points from the fractions of earlier shots are added to this one.
    Launch(NextPoint(shootEffectPoints, currentShotPointIndex), primaryShellInfo, Attack() + TakeLeftAttack(), burstTargetId);
    return true;
}

// So far UseItem always agrees, because rockets cost no items.
void CarController::UseSecondaryWeapon() {
    if (!HasLauncher() || !GetWeapon(SECONDARY_WEAPON_SHELL).IsReady() || !UseItem(secondaryShellInfo.itemName)) return;
    const SecondaryShot shot = TargetAimed()
                                   ? SecondaryShot{NetView->Owner(), SECONDARY_WEAPON_SHELL, currentTargetId, AimPointLocalToTarget()}
                                   : SecondaryShot{NetView->Owner(), SECONDARY_WEAPON_SHELL, Shell::NoVictim, StraightAhead()};
    Dispatcher::Send(EventId::SecondaryWeaponUsed, shot, Dispatcher::EventTargetType::ToAll);
}

// Where a rocket without a target flies. Other devices show the turret as it was a moment ago, so the event has to name the place.
Vec3 CarController::StraightAhead() {
    constexpr float range = 300;  // metres
    if (rocketLaunchPoints.empty()) return {};
    const Pose launcher = rocketLaunchPoints[currentRocketLaunchPointIndex]->World();
    const Vec3 direction = launcher.rotation.Forward();
    const auto hit = Physics::Ray(launcher.position, direction, range, HitMask(), Physics::Triggers::Ignored);
    return launcher.position + direction * (hit ? hit.distance : range);
}

void CarController::SecondaryFire(ShellType shellType, int targetId, Vec3 aimPoint) {
    MarkActivity();
    GetWeapon(shellType).RegisterShot();
    const auto point = NextPoint(rocketLaunchPoints, currentRocketLaunchPointIndex);
    const auto end = targetId == Shell::NoVictim && !IsMine() ? std::optional(aimPoint) : std::nullopt;
    Launch(point, GunShellInfo::GetShellInfoForType(shellType), RocketAttack(), targetId, end);
}

Task<> CarController::Launch(Ref<SceneObject> point, GunShellInfo shellInfo, int damage, int victimId, std::optional<Vec3> end) {
    if (!point) co_return;
    const Quat rotation = end ? Quat::Look(*end - point->Position()) : RotationToAim(point);
    const auto shell = co_await AwaitShell(shellInfo.shellTemplateName);
    if (!shell) co_return;

    if (shootAnimation) shootAnimation->Play();
    EffectPoolDispatcher::GetFromPool(shotTemplate, point->Position(), point->Rotation(), point);
    continuousFire = shellInfo.continuousFire;  // false for a rocket: until the gun fires again, a held button launches no other
    shell->SetPositionAndRotation(point->Position(), rotation);
    shell->Activate(this, damage, HitMask(), victimId, shellInfo.type);
    AudioDispatcher::PlayClipAtPosition(shellInfo.isPrimary && shotSound ? shotSound : shell->ShotSound(), point->Position());
}

// Doesn't ask who aims: cars have no bots, so on this device only the player's own car aims.
void CarController::OnTargetAimed(const AimedTarget& aim) {
    currentTargetId = aim.targetId;
}

// A burst of one shot may end in the frame in which it is received, so its first shot doesn't wait for EachFrame.
void CarController::OnStartBurstFire(const AimedBurst& fire) {
    // Another device may send a kind of shell that doesn't exist.
    if (fire.playerId != NetView->Owner() || fire.shellType < ShellType::Usual || fire.shellType > ShellType::MachineGun) return;
    burst = true;
    burstTargetId = fire.targetId;
    if (const auto type = fire.shellType; type != primaryShellInfo.type) primaryShellInfo = GunShellInfo::GetShellInfoForType(type);
    if (IsMine() || !IsAvailable()) return;
    GetWeapon(DefaultShellType()).IsReloaded = true;  // its owner has fired, so it was loaded
    PrimaryFire();
}

void CarController::OnStopBurstFire(const BurstFire& fire) {
    if (fire.playerId == NetView->Owner()) burst = false;
}

void CarController::OnSecondaryWeaponUsed(const SecondaryShot& shot) {
    if (shot.playerId == NetView->Owner() && shot.shellType == SECONDARY_WEAPON_SHELL)
        SecondaryFire(SECONDARY_WEAPON_SHELL, shot.targetId, shot.point);
}

// ---- Sounds

void CarController::SetSkidAudio() {
    if (IsMine()) skidAudio = sounds->AddLoopForAll(skidSound, VehicleSounds::DEFAULT_SOUND_DISTANCE);
}

Shared<AudioClip> CarController::CollisionSound() const {
    return CollectionExtensions::GetRandomItemOrDefault(crashSounds);
}
