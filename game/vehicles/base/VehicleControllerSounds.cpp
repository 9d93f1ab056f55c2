// The loops of the player's engine and turret.

#include "engine/math/Maths.h"
#include "engine/sound/AudioSource.h"
#include "game/foundation/options/GameData.h"
#include "game/hangar/settings/Settings.h"
#include "game/vehicles/base/VehicleController.h"

namespace {
constexpr float idleEngineVolume = 0.5f, turretVolume = 0.55f;  // of the player's setting

// The vehicles of these editions have a component that makes all their sounds.
bool HasSoundsOfItsOwn() {
    return GameData::IsGame(Game::Orvalis | Game::Nortage | Game::Yselle);
}
}

Ref<AudioSource> VehicleController::AddLoop(const Shared<AudioClip>& clip, float volume, float maxDistance) {
    if (!clip || !IsMain() || HasSoundsOfItsOwn()) return {};
    const auto source = object.Add<AudioSource>();
    source->clip = clip;
    source->loop = true;
    source->playWhenShown = false;
    source->spatialBlend = 1;
    source->maxDistance = maxDistance;
    source->volume = Settings::SoundVolume() * volume;
    return source;
}

void VehicleController::SetEngineAudio() {
    engineAudio = AddLoop(engineSound, idleEngineVolume, DEFAULT_SOUND_DISTANCE);
}

void VehicleController::SetEngineNoise(float load) {
    if (!engineAudio || IsBot()) return;
    engineAudio->pitch = Lerp(1.f, 1.15f, load);
    engineAudio->volume = Settings::SoundVolume() * Lerp(idleEngineVolume, 1.f, load);
}

void VehicleController::SetTurretAudio() {
    turretAudio = AddLoop(turretRotationSound, turretVolume, 25);
}

bool VehicleController::PlaysTurretSoundFor(EventInfo* player) {
    const auto* named = player->As<EventInfo_I>();
    return turretAudio && IsMain() && named && named->int1 == data->playerId &&
           !GameData::IsGame(Game::Drovane | Game::Yselle | Game::Nortage);
}

void VehicleController::OnStartTurretRotation(EventId id, EventInfo* info) {
    if (PlaysTurretSoundFor(info) && !turretAudio->IsPlaying()) turretAudio->Play();
}

void VehicleController::OnStopTurretRotation(EventId id, EventInfo* info) {
    if (PlaysTurretSoundFor(info)) turretAudio->Stop();
}

void VehicleController::OnBattleSettingsSubmited() {
    if (turretAudio && IsMain() && !GameData::IsGame(Game::Yselle | Game::Nortage))
        turretAudio->volume = Settings::SoundVolume() * turretVolume;
}
