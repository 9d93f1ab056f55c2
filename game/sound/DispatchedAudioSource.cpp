#include "game/sound/DispatchedAudioSource.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/SceneObject.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/profile/DeviceSettings.h"

SCENE_CLASS(DispatchedAudioSource, Component, minQualityLevel)

void DispatchedAudioSource::WhenWoken() {
    audioSource = object.Get<AudioSource>();
    ownVolume = audioSource->volume;
    UpdateVolume();  // before its first moment is heard
    Dispatcher::Subscribe(EventId::SettingsSubmited, this, &DispatchedAudioSource::UpdateVolume);
    Dispatcher::Subscribe(EventId::BattleSettingsSubmited, this, &DispatchedAudioSource::UpdateVolume);
    Dispatcher::Subscribe(EventId::SoundVolumeChanged, this, &DispatchedAudioSource::UpdateVolume);
    Dispatcher::Subscribe(EventId::QualityLevelChanged, this, &DispatchedAudioSource::CheckQuality);
}

void DispatchedAudioSource::BeforeFirstFrame() {
    CheckQuality();
}

void DispatchedAudioSource::UpdateVolume() {
    audioSource->volume = ownVolume * DeviceSettings::SoundVolume();
}

void DispatchedAudioSource::CheckQuality() {
    if (DeviceSettings::GraphicsLevel() < minQualityLevel) object.Destroy();
}
