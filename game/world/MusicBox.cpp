/*
 * Keeps one audio source alive across scenes and steers it through static calls. WhenWoken must
 * have run first: until then Volume() gives 0 and the other calls do nothing.
 */
#include "game/world/MusicBox.h"

#include "engine/data/SceneClass.h"
#include "engine/objects/SceneObject.h"
#include "game/foundation/GameData.h"
#include "game/foundation/HelpTools.h"
#include "game/hangar/Settings.h"

SCENE_CLASS(MusicBox, Component)

void MusicBox::WhenWoken() {
    // A second box, such as one in a newly loaded scene, removes itself, so the music isn't
    // interrupted.
    if (instance) return object.Destroy();
    instance = this;
    object.KeepAcrossScenes();
    audioSource = object.Get<AudioSource>();
    if (!audioSource) audioSource = object.Add<AudioSource>();
    audioSource->playWhenShown = false;
}

float MusicBox::Volume() {
    return instance ? instance->audioSource->volume : 0;
}

void MusicBox::Volume(float value) {
    if (!instance) return;
    if (GameData::IsGame(Game::Morkane)) value *= MUSIC_VOLUME_RATIO_MKN;
    if (HelpTools::Approximately(value, 0)) return instance->audioSource->Stop();
    // Play comes first because it sets the volume from the settings when it starts the source,
    // which would overwrite `value`.
    Play();
    instance->audioSource->volume = value;
}

void MusicBox::Play() {
    if (!instance || instance->audioSource->IsPlaying()) return;
    instance->audioSource->volume = Settings::MusicVolume();
    instance->audioSource->Play();
}

void MusicBox::Stop() {
    if (!instance) return;
    instance->audioSource->Stop();
    // Volume(0) keeps the clip, so a later volume above 0 can start it again; this drops it.
    instance->audioSource->clip = {};
}
