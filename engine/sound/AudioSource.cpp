#include "engine/sound/AudioSource.h"

#include "engine/data/SceneClass.h"
#include "engine/sound/Sound.h"

#include <algorithm>

SCENE_CLASS(AudioSource, Component, clip, volume, taper, pitch, loop, playWhenShown, spatialBlend, minDistance, maxDistance, spread, Play,
            Stop)

void AudioSource::WhenEnabled() {
    if (playWhenShown) Play();
}

void AudioSource::WhenDisabled() {
    Stop();
}

void AudioSource::Play() {
    End([](const Playback& playback) { return !playback.once; });
    if (clip) Begin({.clip = clip});
}

void AudioSource::PlayOneShot(Shared<AudioClip> once, float volumeOfThis) {
    if (once) Begin({.clip = std::move(once), .volume = volumeOfThis, .once = true});
}

void AudioSource::Begin(Playback playback) {
    if (!object.Shown()) return;
    if (playbacks.empty()) Sound::Join(this);  // which forgets this source once nothing plays on it
    playbacks.push_back(std::move(playback));
}

void AudioSource::Stop() {
    End([](const Playback&) { return true; });
}

void AudioSource::End(bool (*which)(const Playback&)) {
    std::erase_if(playbacks, [which](const Playback& playback) {
        if (!which(playback)) return false;
        Sound::StopVoice(playback.voice);
        return true;
    });
}

bool AudioSource::IsPlaying() const {
    return !playbacks.empty();
}

float AudioSource::Time() const {
    const auto main = std::ranges::find(playbacks, false, &Playback::once);
    return main == playbacks.end() ? 0 : float(main->time);
}
