#include "game/vehicles/sound/VehicleSounds.h"

#include "engine/math/Maths.h"
#include "engine/sound/AudioSource.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/vehicles/base/VehicleController.h"
#include "game/vehicles/sound/SoundControllerBase.h"

using Sounds = SoundControllerBase;

void VehicleSounds::Begin() {
    SetEngineAudio();
    SetTurretAudio();
    Dispatcher::Subscribe(EventId::StartTurretRotation, &vehicle, [this](int playerId) { OnStartTurretRotation(playerId); });
    Dispatcher::Subscribe(EventId::StopTurretRotation, &vehicle, [this](int playerId) { OnStopTurretRotation(playerId); });
    Dispatcher::Subscribe({EventId::BattleSettingsSubmited, EventId::SoundVolumeChanged}, &vehicle, [this] { UpdateVolumes(); });
}

void VehicleSounds::ApplyAvailability(bool isAvailable) {
    if (engineAudio && isAvailable != engineAudio->IsPlaying()) isAvailable ? engineAudio->Play() : engineAudio->Stop();
    if (turretAudio && !isAvailable) turretAudio->Stop();
}

// ---- Loops

Ref<AudioSource> VehicleSounds::Add(const Shared<AudioClip>& clip, float volume, float maxDistance) {
    const auto source = vehicle.object.Add<AudioSource>();
    source->clip = clip;
    source->loop = true;
    source->playWhenShown = false;
    source->spatialBlend = 1;
    source->maxDistance = maxDistance;
    source->volume = DeviceSettings::SoundVolume() * volume;
    loops.emplace_back(source, volume);
    return source;
}

Ref<AudioSource> VehicleSounds::AddLoop(const Shared<AudioClip>& clip, float volume, float maxDistance) {
    const bool isWanted = clip && vehicle.IsMain() && !vehicle.object.Get<SoundControllerBase>();
    return isWanted ? Add(clip, volume, maxDistance) : Ref<AudioSource>();
}

// The player's own vehicle is heard all around, others from where they are.
Ref<AudioSource> VehicleSounds::AddLoopForAll(const Shared<AudioClip>& clip, float maxDistance) {
    const auto source = Add(clip, /*volume=*/1, maxDistance);
    source->spatialBlend = vehicle.IsMain() ? 0 : 1;
    return source;
}

void VehicleSounds::UpdateVolumes() {
    for (const auto& [source, volume] : loops) source->volume = DeviceSettings::SoundVolume() * volume;
}

// ---- The engine

void VehicleSounds::SetEngineAudio() {
    engineAudio = AddLoop(vehicle.engineSound, Sounds::DYNAMIC_ENGINE_VOLUME_MIN, DEFAULT_SOUND_DISTANCE);
}

void VehicleSounds::SetEngineNoise(float load) {
    RevEngine(load, {Sounds::DYNAMIC_ENGINE_PITCH_MIN, Sounds::DYNAMIC_ENGINE_VOLUME_MIN},
              {Sounds::DYNAMIC_ENGINE_PITCH_MAX, Sounds::DYNAMIC_ENGINE_VOLUME_MAX});
}

void VehicleSounds::RevEngine(float load, Voice idle, Voice full) {
    if (engineAudio) PlayEngine(Sounds::EasedLoad(load, engineAudio->pitch, idle.pitch, full.pitch), idle, full);
}

void VehicleSounds::PlayEngine(float load, Voice idle, Voice full) {
    if (!engineAudio) return;
    engineAudio->pitch = Lerp(idle.pitch, full.pitch, load);
    engineAudio->volume = DeviceSettings::SoundVolume() * Lerp(idle.volume, full.volume, load);
}

// ---- The turret

void VehicleSounds::SetTurretAudio() {
    turretAudio = AddLoop(vehicle.turretRotationSound, Sounds::TURRET_ROTATION_VOLUME, /*maxDistance=*/25);
}

bool VehicleSounds::PlaysTurretSoundFor(int playerId) const {
    return turretAudio && vehicle.IsMain() && playerId == vehicle.data->playerId;
}

void VehicleSounds::OnStartTurretRotation(int playerId) {
    if (PlaysTurretSoundFor(playerId) && !turretAudio->IsPlaying()) turretAudio->Play();
}

void VehicleSounds::OnStopTurretRotation(int playerId) {
    if (PlaysTurretSoundFor(playerId)) turretAudio->Stop();
}
