#include "game/vehicles/sound/SoundControllerTank.h"

#include "engine/data/SceneClass.h"
#include "game/battle/course/BattleEvents.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/sound/AudioDispatcher.h"
#include "game/vehicles/base/VehicleEvents.h"
#include "game/vehicles/tanks/ProjectileTankController.h"

SCENE_CLASS(SoundControllerTank, SoundControllerBase)

void SoundControllerTank::WhenWoken() {
    SoundControllerBase::WhenWoken();
    tank = object.Get<ProjectileTankController>();
    Dispatcher::Subscribe(EventId::TankJoinedBattle, this, &SoundControllerTank::OnTankJoinedBattle);
    Dispatcher::Subscribe(EventId::TankKilled, this, &SoundControllerTank::OnTankKilled);
    Dispatcher::Subscribe(EventId::WeaponReloaded, this, &SoundControllerTank::OnWeaponReloaded);
    Dispatcher::Subscribe(EventId::StartTurretRotation, this, &SoundControllerTank::OnStartTurretRotation);
    Dispatcher::Subscribe(EventId::StopTurretRotation, this, &SoundControllerTank::OnStopTurretRotation);
}

bool SoundControllerTank::Concerns(int playerId) const {
    return isAudioSourcesSet && VehicleEvents::IsAbout(playerId, tank);
}

void SoundControllerTank::SetAudioSources() {
    turretAudio = SetAudioSource(tank->turretRotationSound, /*loop=*/true, TURRET_VOLUME);
}

void SoundControllerTank::OnTankJoinedBattle(int playerId) {
    if (isAudioSourcesSet || !VehicleEvents::IsAbout(playerId, tank) || !IsAudible()) return;
    SetAudioSources();
    isAudioSourcesSet = true;
}

void SoundControllerTank::OnTankKilled(const Kill& kill) {
    if (Concerns(kill.victimId)) StopAll();
}

// This event names no player: only the weapons of the local player's tank send it.
void SoundControllerTank::OnWeaponReloaded(const AboutWeapon& weapon) {
    if (weapon.shellType == GunShellInfo::ShellType::Usual && isAudioSourcesSet && tank->IsMain())
        AudioDispatcher::PlayClipAtPosition(tank->reloadingSound, object.Position(), RELOADING_VOLUME);
}

void SoundControllerTank::OnStartTurretRotation(int playerId) {
    if (Concerns(playerId) && !turretAudio->IsPlaying()) turretAudio->Play();
}

void SoundControllerTank::OnStopTurretRotation(int playerId) {
    if (Concerns(playerId)) turretAudio->Stop();
}
