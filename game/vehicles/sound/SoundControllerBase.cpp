#include "game/vehicles/sound/SoundControllerBase.h"

#include <algorithm>
#include <cassert>

#include "engine/data/SceneClass.h"
#include "engine/math/Maths.h"
#include "engine/sound/AudioSource.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/time/RoutineHelper.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/sound/AudioDispatcher.h"

SCENE_CLASS(SoundControllerBase, Component)

using AudioWrapper = SoundControllerBase::AudioWrapper;

void SoundControllerBase::WhenWoken() {
    Dispatcher::Subscribe({EventId::SettingsSubmited, EventId::BattleSettingsSubmited, EventId::SoundVolumeChanged}, this,
                          &SoundControllerBase::UpdateVolumes);
}

float SoundControllerBase::EasedLoad(float load, float pitch, float idlePitch, float fullPitch) {
    constexpr float revving = 0.3f;  // seconds from idling to full load
    return MoveTowards(InverseLerp(idlePitch, fullPitch, pitch), Clamp01(load), Now::frameTime / revving);
}

Shared<AudioWrapper> SoundControllerBase::SetAudioSource(const Shared<AudioClip>& clip, bool loop, float selfVolume) {
    const auto source = object.Add<AudioSource>();
    source->clip = clip;
    source->loop = loop;
    source->playWhenShown = false;
    source->maxDistance = AudioDispatcher::MaxDistance();
    source->spread = 179;  // degrees: half of the circle around the listener
    source->spatialBlend = 1;
    return audioWrappers.emplace_back(Shared<AudioWrapper>::Make(source, selfVolume));
}

void SoundControllerBase::StopAll() {
    for (auto& wrapper : audioWrappers) wrapper->Stop();
}

void SoundControllerBase::UpdateVolumes() {
    for (auto& wrapper : audioWrappers) wrapper->UpdateVolume();
}

// ---- One sound

AudioWrapper::AudioWrapper(Ref<AudioSource> source, float volume) : initialSelfVolume(volume), source(source) {
    assert(source && volume >= 0);
    Volume(volume);
}

void AudioWrapper::Volume(float value) {
    selfVolume = value;
    if (source) source->volume = DeviceSettings::SoundVolume() * std::max(value, 0.f);
}

float AudioWrapper::Pitch() const {
    return source->pitch;
}

void AudioWrapper::Pitch(float value) {
    source->pitch = value;
}

bool AudioWrapper::IsPlaying() const {
    return source && source->IsPlaying();
}

void AudioWrapper::Play() {
    source->Play();
}

void AudioWrapper::Stop() {
    source->Stop();
}

void AudioWrapper::Play(float fadingSpeed) {
    RoutineHelper::Play(Starting(shared_from_this(), fadingSpeed));
}

void AudioWrapper::Stop(float fadingSpeed) {
    RoutineHelper::Play(Stopping(shared_from_this(), fadingSpeed));
}

void AudioWrapper::Resume(float fadingSpeed) {
    isResuming = true;
    Play(fadingSpeed);
}

// A fade may outlive the vehicle, so it keeps its wrapper alive.
Routine AudioWrapper::Starting(std::shared_ptr<AudioWrapper> kept, float fadingSpeed) {
    if (!source) co_return;
    isStarting = true;
    Volume(0);
    if (!isResuming) Play();
    // It fades in to 1 at most, even if the sound's own volume is higher.
    while (source && selfVolume < Clamp01(initialSelfVolume) && (!isStopping || isResuming)) {
        Volume(selfVolume + fadingSpeed * Now::frameTime);
        co_await NextFrame;
    }
    isStarting = isResuming = false;
}

Routine AudioWrapper::Stopping(std::shared_ptr<AudioWrapper> kept, float fadingSpeed) {
    isStopping = true;
    while (source && selfVolume > 0 && !isStarting && !isResuming) {
        Volume(selfVolume - fadingSpeed * Now::frameTime);
        co_await NextFrame;
    }
    if (source && selfVolume <= 0) {
        Stop();
        Volume(initialSelfVolume);
    }
    isStopping = false;
}
