// The looping sounds of engine and turret.

#include "engine/math/Maths.h"
#include "engine/sound/AudioSource.h"
#include "game/options/DeviceSettings.h"
#include "game/options/Game.h"
#include "game/options/GameData.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/sound/SoundControllerBase.h"

namespace {
using Sounds = SoundControllerBase;

// The vehicles of these editions have a component that makes all their sounds.
bool HasSoundsOfItsOwn() {
    return GameData::IsGame(Game::Orvalis | Game::Nortage | Game::Yselle);
}
}

Ref<AudioSource> VehicleController::AddLoop(const Shared<AudioClip>& clip, float volume, float maxDistance) {
    return clip && IsMain() && !HasSoundsOfItsOwn() ? AddLoopForAll(clip, volume, maxDistance) : Ref<AudioSource>();
}

// Other players' vehicles get one, too: a car is heard whoever drives it.
Ref<AudioSource> VehicleController::AddLoopForAll(const Shared<AudioClip>& clip, float volume, float maxDistance) {
    const auto source = object.Add<AudioSource>();
    source->clip = clip;
    source->loop = true;
    source->playWhenShown = false;
    source->spatialBlend = 1;
    source->maxDistance = maxDistance;
    source->volume = DeviceSettings::SoundVolume() * volume;
    loops.emplace_back(source, volume);
    return source;
}

void VehicleController::UpdateVolumes() {
    for (const auto& [source, volume] : loops) source->volume = DeviceSettings::SoundVolume() * volume;
}

void VehicleController::SetEngineAudio() {
    engineAudio = AddLoop(engineSound, Sounds::DYNAMIC_ENGINE_VOLUME_MIN, DEFAULT_SOUND_DISTANCE);
}

void VehicleController::SetEngineNoise(float load) {
    if (!engineAudio || IsBot()) return;
    load = Sounds::EasedLoad(load, engineAudio->pitch, Sounds::DYNAMIC_ENGINE_PITCH_MIN, Sounds::DYNAMIC_ENGINE_PITCH_MAX);
    engineAudio->pitch = Lerp(Sounds::DYNAMIC_ENGINE_PITCH_MIN, Sounds::DYNAMIC_ENGINE_PITCH_MAX, load);
    engineAudio->volume = DeviceSettings::SoundVolume() * Lerp(Sounds::DYNAMIC_ENGINE_VOLUME_MIN, Sounds::DYNAMIC_ENGINE_VOLUME_MAX, load);
}

void VehicleController::SetTurretAudio() {
    turretAudio = AddLoop(turretRotationSound, Sounds::TURRET_ROTATION_VOLUME, /*maxDistance=*/25);
}

// Drovane's turrets turn silently. In Yselle and Nortage a component plays their sound.
bool VehicleController::PlaysTurretSoundFor(int playerId) {
    return turretAudio && IsMain() && playerId == data->playerId && !GameData::IsGame(Game::Drovane | Game::Yselle | Game::Nortage);
}

void VehicleController::OnStartTurretRotation(int playerId) {
    if (PlaysTurretSoundFor(playerId) && !turretAudio->IsPlaying()) turretAudio->Play();
}

void VehicleController::OnStopTurretRotation(int playerId) {
    if (PlaysTurretSoundFor(playerId)) turretAudio->Stop();
}
