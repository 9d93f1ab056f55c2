#include "game/vehicles/tanks/ProjectileTankController.h"

#include "engine/animation/Animation.h"
#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/base/VehicleEvents.h"
#include "game/vehicles/gear/SkidmarksPoint.h"
#include "game/vehicles/shells/Shell.h"
#include "game/vehicles/shells/ShellPoolManager.h"
#include "game/vehicles/sound/SoundControllerBase.h"
#include "game/world/effects/EffectPoolDispatcher.h"

SCENE_CLASS(ProjectileTankController, TankController, collisionSound, reloadingSound)

Task<> ProjectileTankController::OnNetInstantiate(Ref<NetworkView> view) {
    skidmarkPoints = object.GetBelow<SkidmarksPoint>();
    stateDispatcher.Init(this);
    co_await TankController::OnNetInstantiate(view);
    if (!Alive()) co_return;
    Dispatcher::Subscribe(EventId::StartBurstAimedFire, this, &ProjectileTankController::OnStartBurstAimedFire);
}

// Its death has silenced the engine. After Init the dispatcher announces even an idling engine, which is then heard again.
void ProjectileTankController::Respawn(Vec3 position, Quat rotation, bool restoreLife) {
    TankController::Respawn(position, rotation, restoreLife);
    stateDispatcher.Init(this);
}

// ---- Driving

void ProjectileTankController::DrawSkidmarks(bool moves) {
    if (!moves && isChoppedSkidmarks) return;
    isChoppedSkidmarks = !moves;
    for (auto& point : skidmarkPoints) moves && point->CheckGroundContact() ? point->Draw() : point->Chop();
}

// ---- The gun

bool ProjectileTankController::PrimaryFire() {
    if (!UseGun()) return false;
    DoPrimaryFireAsync();
    return true;
}

Task<> ProjectileTankController::DoFireAsync(std::string shellName) {
    // 1. A shell at the muzzle, turned towards the owner's target.
    const Pose muzzle = ShotPoint()->World();
    const bool aimed = IsMine() && TargetAimed();
    const Quat rotation = aimed ? Quat::Look(TargetPosition() - muzzle.position, muzzle.rotation.Up()) : muzzle.rotation;
    const auto shell = co_await ShellPoolManager::GetShell(shellName, muzzle.position, rotation);
    if (!Alive()) co_return ShellPoolManager::ReturnToPool(shell);

    // 2. The shot.
    if (shootAnimation) shootAnimation->Play();
    EffectPoolDispatcher::GetFromPool(shotTemplate, CannonEnd()->Position(), CannonEnd()->Rotation(), CannonEnd());
    shell->OwnerSpeed = std::abs(curSpeed);
    continuousFire = false;  // the template's value only applies to the first shot; each later one needs a press of its own
    shell->Activate(this, Attack(), HitMask(), replayedTargetId, ShellType::Usual);
    AudioDispatcher::PlayClipAtPosition(shotSound, ShotPoint()->Position(), SoundControllerBase::SHOT_VOLUME);
}

void ProjectileTankController::StartBurst() {
    Dispatcher::Send(EventId::StartBurstAimedFire, AimedBurst{data->playerId, primaryShellInfo.type, TargetId()},
                     Dispatcher::EventTargetType::ToAll);
}

// Only for show: the owner's shell does the damage. If one event was held up on its way, the next one may come before the gun has reloaded
// here. So shots may follow each other up to four times as fast as the gun fires, but nobody can fill the air with shells.
void ProjectileTankController::OnStartBurstAimedFire(const AimedBurst& fire) {
    if (!VehicleEvents::IsAbout(fire.playerId, this) || IsMine() || Now::time < nextReplayTime) return;
    // A slow device skips other players' shells. Without a connection, the player's own tank gets here, too, because then nothing IsMine().
    if (!IsMain() && DeviceSettings::GraphicsLevel() == GraphicsLevel::lowQuality) return;
    nextReplayTime = Now::time + GetWeapon(DefaultShellType()).ReloadingTimeSeconds() / 4;
    replayedTargetId = fire.targetId;
    MarkActivity();
    DoPrimaryFireAsync();
}

// ---- Sounds

void ProjectileTankController::PlayHitSound(Vec3 point) {
    AudioDispatcher::PlayClipAtPosition(blowSound, point, SoundControllerBase::TANK_HIT_VOLUME);
}

void ProjectileTankController::PlayExplosionSound() {
    const auto ears = Ears();
    AudioDispatcher::PlayClipAtPosition(explosionSound, (ears ? *ears : object).Position(), SoundControllerBase::EXPLOSION_VOLUME, ears);
}
