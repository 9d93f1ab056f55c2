#include "game/sound/AudioRandomLoop.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/SceneObject.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/CollectionExtensions.h"
#include "game/link/profile/DeviceSettings.h"

SCENE_CLASS(AudioRandomLoop, Component, clips, minDelay, maxDelay, minPitch, maxPitch, spatialBlend, loop)

void AudioRandomLoop::WhenWoken() {
    audioSource = object.Get<AudioSource>();
    UpdateVolume();
    Dispatcher::Subscribe(EventId::SettingsSubmited, this, &AudioRandomLoop::UpdateVolume);
    Dispatcher::Subscribe(EventId::BattleSettingsSubmited, this, &AudioRandomLoop::UpdateVolume);
    Dispatcher::Subscribe(EventId::SoundVolumeChanged, this, &AudioRandomLoop::UpdateVolume);
}

void AudioRandomLoop::BeforeFirstFrame() {
    audioSource->spatialBlend = spatialBlend;
    Run(LoopPlaying());
}

void AudioRandomLoop::UpdateVolume() {
    audioSource->volume = DeviceSettings::SoundVolume();
}

void AudioRandomLoop::Play() {
    audioSource->clip = CollectionExtensions::GetRandomItem(clips);
    audioSource->pitch = MiscTools::RandomBetween(minPitch, maxPitch);
    audioSource->loop = loop;
    audioSource->Play();
}

Routine AudioRandomLoop::LoopPlaying() {
    do {
        co_await NextFrame;
        while (audioSource->IsPlaying()) co_await NextFrame;
        co_await Seconds(MiscTools::RandomBetween(minDelay, maxDelay));
        Play();
    } while (!loop);  // with `loop` the source repeats the sound by itself
}
