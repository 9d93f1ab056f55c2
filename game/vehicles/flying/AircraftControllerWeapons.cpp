// A warplane's gun and missiles. Every device works out for itself how far the gun has to lead its target. Only the owner locks missiles on
// and announces their launch.

#include "engine/math/Maths.h"
#include "engine/sound/AudioSource.h"
#include "game/battle/connection/GameManager.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/base/PlayerControls.h"
#include "game/vehicles/flying/AircraftController.h"
#include "game/vehicles/shells/Shell.h"
#include "game/vehicles/shells/ShellPoolManager.h"
#include "game/vehicles/sound/VehicleSounds.h"
#include "game/vehicles/weapons/ConeAimingController.h"

// ---- Aiming

float AircraftController::MaxAimDistance() const {
    return radarRange / AIM_DISTANCE_FACTOR;
}

Ref<VehicleController> AircraftController::GetPossibleTarget() {
    return ConeAimingController(this).GetPossibleTarget();
}

// ---- The gun

// The gun fires by itself at a target within reach, but not while a window has taken the player's controls.
bool AircraftController::IsRequirePrimaryFire() {
    constexpr float share = 0.8f;  // of a shell's range, because a target that is being chased flies on
    const float reach = share * ShellPoolManager::RangeOf(primaryShellInfo.shellTemplateName);
    return TargetAimed() && !PlayerControls::AreTaken() && Distance(object.Position(), TargetPosition()) < reach;
}

bool AircraftController::PrimaryFire() {
    if (!RegisterGunShot()) return false;
    DoPrimaryFireAsync();
    return true;
}

// The first shell of a kind takes some frames to load, so the lead is worked out after that.
Task<> AircraftController::DoPrimaryFireAsync() {
    if (shootEffectPoints.empty()) co_return;
    const auto shell = co_await AwaitShell(primaryShellInfo.shellTemplateName);
    if (!shell) co_return;

    const auto point = NextPoint(shootEffectPoints, currentShotPointIndex);
    const float speed = shell->speed + std::abs(CurrentSpeed());  // the shell's speed in flight
    const Vec3 direction = IsMine() ? GetLocalShotDirection(point, speed) : GetCloneShotDirection(point, speed);
    shell->SetPositionAndRotation(point->Position(), direction == Vec3{} ? point->Rotation() : Quat::Look(direction));
    Launch(shell, point, ShellType::Usual, Attack(), burstTargetId);
    const auto own = ShotSound();  // this plane's own sound, if it has one
    AudioDispatcher::PlayClipAtPosition(own ? own : shell->ShotSound(), point->Position());
}

Vec3 AircraftController::GetLocalShotDirection(const Ref<SceneObject>& point, float shellSpeed) {
    if (!TargetAimed()) return point->Rotation().Forward();
    return CalculateShotDirection(TargetPosition(), Target()->Velocity(), point->Position(), shellSpeed);
}

Vec3 AircraftController::GetCloneShotDirection(const Ref<SceneObject>& point, float shellSpeed) {
    const auto likely = GetPossibleTarget();
    if (!likely) return point->Rotation().Forward();
    return CalculateShotDirection(likely->object.Position(), likely->Velocity(), point->Position(), shellSpeed);
}

// Let D be the vector to the target, V the target's velocity and s the shell's speed. A shell that hits after 1/u seconds flies at u D + V.
// That vector has the length s if |D|² u² + 2 (D·V) u + |V|² - s² = 0, and the larger root is the earlier hit.
Vec3 AircraftController::CalculateShotDirection(Vec3 targetPosition, Vec3 targetVelocity, Vec3 shotPosition, float shellSpeed) {
    const Vec3 way = targetPosition - shotPosition;
    const double sqrWay = way.LengthSquared(), away = Dot(way, targetVelocity);
    const double disc = away * away - (targetVelocity.LengthSquared() - shellSpeed * shellSpeed) * sqrWay;
    if (disc < 0.1) {
        DT::LogError("Shell isn't fast enough!");
        return {};
    }

    const double u = (std::sqrt(disc) - away) / sqrWay;
    if (u < 0.0001) {
        DT::LogError("Shell can't reach the target!");
        return {};
    }
    return way * float(u) + targetVelocity;
}

// ---- The missile's lock

float AircraftController::MissileAimingDuration() const {
    return GameManager::MissileAimingDuration();
}

bool AircraftController::IsAimedSACLOSMissile() const {
    return HelpTools::Approximately(MissileAimProgress, 1.f);
}

void AircraftController::SetRocketGuidanceAudio() {
    if (!IsMain()) return;
    rocketGuidanceAudio = AudioDispatcher::CreateAudioSource(&object, AudioDispatcher::Channel::Master);
    rocketGuidanceAudio->clip = rocketGuidanceSound;
    rocketGuidanceAudio->loop = true;
    rocketGuidanceAudio->volume = DeviceSettings::SoundVolume();
    rocketGuidanceAudio->spatialBlend = IsMine() ? 0 : 1;  // 0: not positional. 1 only if the connection was just lost
    rocketGuidanceAudio->maxDistance = VehicleSounds::DEFAULT_SOUND_DISTANCE;
}

void AircraftController::OnTargetAimed(const AimedTarget& aim) {
    if (aim.playerId == data->playerId) RestartRocketGuidance();
}

void AircraftController::ApplyAvailability() {
    FlightController::ApplyAvailability();
    wayOff = {};  // it no longer has to get away from what it touched
    if (!IsAvailable()) RestartRocketGuidance();
}

void AircraftController::RestartRocketGuidance() {
    if (!IsMine()) return;
    MissileAimProgress = 0;
    missileGuidanceRoutine.Stop();
    if (rocketGuidanceAudio) rocketGuidanceAudio->Stop();
    Dispatcher::Send(EventId::SACLOSAimed, LockOn{data->playerId, false});
    if (IsAvailable() && TargetAimed()) missileGuidanceRoutine = Run(MissileGuidance());
}

Routine AircraftController::MissileGuidance() {
    while (MissileAimProgress < 1) {
        MissileAimProgress = Clamp01(MissileAimProgress + Now::frameTime / MissileAimingDuration());
        co_await NextFrame;
    }
    Dispatcher::Send(EventId::SACLOSAimed, LockOn{data->playerId, true});
    if (rocketGuidanceAudio) rocketGuidanceAudio->Play();
}

// ---- Launching missiles

bool AircraftController::IsRequireSecondaryFire() {
    return IsAimedSACLOSMissile() && FireButtonPressed();
}

// Doesn't check whether the launcher is loaded, because each missile needs a lock of its own anyway.
void AircraftController::UseSecondaryWeapon(ShellType shellType) {
    Dispatcher::Send(EventId::SecondaryWeaponUsed, SecondaryShot{data->playerId, shellType, TargetId(), AimPointLocalToTarget()},
                     Dispatcher::EventTargetType::ToAll);
}

void AircraftController::OnSecondaryWeaponUsed(const SecondaryShot& launch) {
    if (!IsInitialized() || launch.playerId != data->playerId) return;
    if (launch.shellType != ShellType::Missile_SACLOS || !IsPossible(launch.point))
        return DT::LogWarning(&object, "A launch that no warplane can make was dropped");
    RestartRocketGuidance();
    SecondaryFire(ShellType::Missile_SACLOS, launch.targetId, launch.point);
}

void AircraftController::SecondaryFire(ShellType shellType, int targetId, Vec3 aimPointLocalToTarget) {
    MarkActivity();
    GetWeapon(shellType).RegisterShot();
    DoSecondaryFireAsync(shellType, targetId, aimPointLocalToTarget);
}

Task<> AircraftController::DoSecondaryFireAsync(ShellType shellType, int targetId, Vec3 aimPointLocalToTarget) {
    const auto point = NextPoint(rocketLaunchPoints, currentRocketLaunchPointIndex);
    if (!point) co_return;
    const Quat rotation = RotationToAim(point);
    const auto shell = co_await AwaitShell(GunShellInfo::GetShellInfoForType(shellType).shellTemplateName);
    if (!shell) co_return;

    shell->SetPositionAndRotation(point->Position(), rotation);
    shell->SetAimPoint(aimPointLocalToTarget);
    Launch(shell, point, shellType, RocketAttack(), targetId);
    AudioDispatcher::PlayClipAtPosition(shell->ShotSound(), point->Position());
}
