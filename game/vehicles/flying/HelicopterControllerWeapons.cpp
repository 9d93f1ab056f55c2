// A helicopter's gun, missiles and flares, and the warning of incoming missiles. Its owner announces when it fires, and every device
// launches its own copies.

#include "engine/drawing/scene/ObjectRenderer.h"
#include "engine/sound/AudioSource.h"
#include "game/battle/course/BattleController.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/MiscTools.h"
#include "game/gui/controls/InputWrapper.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/base/PlayerControls.h"
#include "game/vehicles/flying/HelicopterController.h"
#include "game/vehicles/shells/Shell.h"
#include "game/vehicles/sound/VehicleSounds.h"

namespace {
constexpr float AIM_MAX_INACCURACY_ANGLE = 0.75f;  // degrees about each axis, without a target
constexpr float AIM_EXTENTS_RATIO = 0.25f;         // the share of a target's size over which shots scatter

Vec3 RandomWithin(Vec3 reach) {
    const auto draw = [](float most) { return MiscTools::RandomBetween(-most, most); };
    return {draw(reach.x), draw(reach.y), draw(reach.z)};
}

void Stop(const Ref<AudioSource>& loop) {
    if (loop) loop->Stop();
}

void KeepPlaying(const Ref<AudioSource>& loop) {
    if (!loop || loop->IsPlaying()) return;
    loop->volume = DeviceSettings::SoundVolume();
    loop->Play();
}
}

// ---- Triggers

bool HelicopterController::FireButtonPressed() const {
    return PlayerControls::GetButton("Fire Primary");
}

bool HelicopterController::IRCMButtonPressed() const {
    return PlayerControls::GetButtonDown("Launch IRCM");
}

// Only for players: bots override this and IsRequireSecondaryFire. Once there is a target, the gun's button also launches missiles.
bool HelicopterController::IsRequirePrimaryFire() {
    return !IsBot() && FlightController::IsRequirePrimaryFire();
}

bool HelicopterController::IsRequireSecondaryFire() {
    return TargetAimed() && IsRequirePrimaryFire();
}

// A stray touch mustn't waste the flare, so without an incoming missile it takes three touches.
bool HelicopterController::IsRequireIRCMLaunch() {
    return SecondaryFireIsOn && IRCMButtonPressed() && GetWeapon(ShellType::IRCM).IsReady() &&
           (IsTargetOfSACLOS() || ProfileInfo::IsBattleTutorial() || InputWrapper::GetButtonDown("Launch IRCM", 3));
}

// ---- Aiming

float HelicopterController::MaxAimDistance() const {
    return radarRange * AIM_DISTANCE_RATIO;
}

bool HelicopterController::CanLaunchMissile() {
    return TargetAimed() && GetWeapon(ShellType::Missile_SACLOS).IsReady();
}

void HelicopterController::OnTargetAimed(const AimedTarget&) {
    if (IsMain()) Dispatcher::Send(EventId::SACLOSLaunchRequired, EventInfo_B(CanLaunchMissile()));
}

void HelicopterController::OnWeaponReloaded(const AboutWeapon& weapon) {
    if (!IsMain()) return;
    if (weapon.shellType == ShellType::Missile_SACLOS && CanLaunchMissile())
        Dispatcher::Send(EventId::SACLOSLaunchRequired, EventInfo_B(true));
    if (weapon.shellType == ShellType::IRCM) AdviseFlare();
}

// ---- The gun

bool HelicopterController::PrimaryFire() {
    if (!RegisterGunShot()) return false;
    FireGun();
    return true;
}

void HelicopterController::FireGun() {
    if (const auto point = NextPoint(shootEffectPoints, currentShotPointIndex)) DoPrimaryFireAsync(point, GunRotation(point));
}

// On other devices the shell finds the burst's victim by itself.
Quat HelicopterController::GunRotation(const Ref<SceneObject>& point) {
    const Pose muzzle = point->World();
    if (!IsMine()) return muzzle.rotation;
    const auto victim = Target();
    if (!victim || victim->renderers.empty())
        return Quat::Euler(muzzle.rotation.EulerAngles() + RandomWithin(Vec3::One * AIM_MAX_INACCURACY_ANGLE));
    const Vec3 scatter = victim->renderers.front()->Bounds().Size() * (0.5f * AIM_EXTENTS_RATIO);
    return Quat::Look(TargetPosition() + RandomWithin(scatter) - muzzle.position, muzzle.rotation.Up());
}

Task<> HelicopterController::DoPrimaryFireAsync(Ref<SceneObject> point, Quat rotation) {
    const auto shell = co_await AwaitShell(primaryShellInfo.shellTemplateName);
    if (!shell) co_return;
    shell->SetPositionAndRotation(point->Position(), rotation);
    Launch(shell, point, ShellType::Usual, Attack(), burstTargetId);
    KeepPlaying(shootingAudio);
}

void HelicopterController::StopBurst() {
    Dispatcher::Send(EventId::StopBurstAimedFire, AimedBurst{data->playerId, primaryShellInfo.type, TargetId()},
                     Dispatcher::EventTargetType::ToAll);
}

void HelicopterController::OnStartBurstFire(const AimedBurst& fire) {
    if (!IsInitialized() || fire.playerId != data->playerId) return;
    BeginBurstWith(fire.shellType);
    burstTargetId = fire.targetId;

    // A burst may end in the frame in which it starts, so other devices show the first shot at once.
    if (IsMine() || !IsAvailable()) return;
    GetWeapon(DefaultShellType()).RegisterShot();
    FireGun();
}

void HelicopterController::OnStopBurstAimedFire(const AimedBurst& fire) {
    if (!IsInitialized() || fire.playerId != data->playerId) return;
    burst = false;
    burstTargetId = fire.targetId;
}

// ---- Missiles and flares

void HelicopterController::UseSecondaryWeapon(ShellType shellType) {
    if (!GetWeapon(shellType).IsReady()) return;
    Dispatcher::Send(EventId::SecondaryWeaponUsed, SecondaryShot{data->playerId, shellType, TargetId(), AimPointLocalToTarget()},
                     Dispatcher::EventTargetType::ToAll);
}

void HelicopterController::OnSecondaryWeaponUsed(const SecondaryShot& shot) {
    if (!IsInitialized() || shot.playerId != data->playerId) return;
    const auto shellType = shot.shellType;
    if (weapons.contains(shellType)) SecondaryFire(shellType, shellType == ShellType::IRCM ? Shell::NoVictim : shot.targetId, shot.point);
}

void HelicopterController::SecondaryFire(ShellType shellType, int targetId, Vec3) {
    MarkActivity();
    GetWeapon(shellType).RegisterShot();
    DoSecondaryFireAsync(shellType, targetId);
    if (!IsMine()) return;
    if (shellType == ShellType::IRCM) Dispatcher::Send(EventId::IRCMLaunched);
    if (shellType == ShellType::Missile_SACLOS) Dispatcher::Send(EventId::SACLOSLaunched);
}

Task<> HelicopterController::DoSecondaryFireAsync(ShellType shellType, int targetId) {
    const auto point = shellType == ShellType::Missile_SACLOS ? NextPoint(rocketLaunchPoints, currentRocketLaunchPointIndex)
                       : shellType == ShellType::IRCM         ? ircmLaunchPoint
                                                              : NextPoint(shootEffectPoints, currentShotPointIndex);
    if (!point) co_return;
    const Quat rotation = RotationToAim(point);
    const auto shell = co_await AwaitShell(GunShellInfo::GetShellInfoForType(shellType).shellTemplateName);
    if (!shell) co_return;
    shell->SetPositionAndRotation(point->Position(), rotation);
    Launch(shell, point, shellType, RocketAttack(), targetId);
    AudioDispatcher::PlayClipAtPosition(shell->ShotSound(), AudioDispatcher::Channel::Master, point->Position());
}

// ---- Incoming missiles

// Bots never feel threatened: the owner of a bot's view is 0, but a missile aimed at a bot carries the bot's own number.
void HelicopterController::OnShellStateChanged(const ShellFlight& shell) {
    if (!IsInitialized() || shell.shellType != ShellType::Missile_SACLOS) return;
    if (shell.victimId != ViewIds::Owner(NetView->Id())) return;
    const bool changed = shell.flies ? threats.emplace(shell.shellId, shell.ownerId).second : threats.erase(shell.shellId) > 0;
    if (!changed || shell.victimId != BattleController::MyPlayerId()) return;

    if (shell.flies || threats.empty()) Dispatcher::Send(EventId::MissileThreat, EventInfo_B(shell.flies));
    AdviseFlare();
}

// Announces whether a flare would help now. Missiles and flares reload equally fast, so the next missile often comes just before the next
// flare is ready. That is why this is called again when it is.
void HelicopterController::AdviseFlare() {
    Dispatcher::Send(EventId::IRCMLaunchRequired, EventInfo_B(IsTargetOfSACLOS() && GetWeapon(ShellType::IRCM).IsReady()));
}

// Nobody notices the end of a missile that was forgotten, so the warning has to end now.
void HelicopterController::ForgetThreats() {
    if (std::exchange(threats, {}).empty() || !IsMain()) return;
    Dispatcher::Send(EventId::MissileThreat, EventInfo_B(false));
    AdviseFlare();
}

// ---- Sounds that only the pilot hears

void HelicopterController::PrepareWeaponSounds() {
    rocketThreatAudio = sounds->AddLoop(rocketThreatSound, /*volume=*/1, VehicleSounds::DEFAULT_SOUND_DISTANCE);
    shootingAudio = sounds->AddLoop(shootingSound, /*volume=*/1, VehicleSounds::DEFAULT_SOUND_DISTANCE);
    for (const auto& loop : {rocketThreatAudio, shootingAudio})
        if (loop) loop->spatialBlend = 0;
}

void HelicopterController::EndShootingSound() {
    if (!shootingAudio || !shootingAudio->IsPlaying()) return;
    shootingAudio->Stop();
    AudioDispatcher::PlayClipAtPosition(shootingEndSound, AudioDispatcher::Channel::Master, object.Position());
}

void HelicopterController::OnMissileThreat(bool isThreatened) {
    isThreatened ? KeepPlaying(rocketThreatAudio) : Stop(rocketThreatAudio);
}

// A flare ends the warning sound, wherever the missile is. The next missile starts it again.
void HelicopterController::OnIRCMLaunched() {
    Stop(rocketThreatAudio);
}

void HelicopterController::ApplyAvailability() {
    FlightController::ApplyAvailability();
    if (IsAvailable()) return;
    Stop(shootingAudio);
    ForgetThreats();
}
