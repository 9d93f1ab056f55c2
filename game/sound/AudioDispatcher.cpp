/*
 * Plays clips on a pool of audio sources held in audioSourceInserts. A request first passes the
 * checks for distance and repetition, then takes a free source from FindFreeInsert, which enlarges
 * the pool if there is none. The source may have played something else before, so its clip,
 * volume, pitch, loop, parent and position are set anew. A routine later shrinks the pool again.
 * The static methods work through `instance`, which WhenWoken sets; without it, requests to play
 * are dropped.
 */
#include "game/sound/AudioDispatcher.h"

#include <algorithm>
#include <array>

#include "engine/data/SceneClass.h"
#include "engine/drawing/scene/Camera.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/options/Edition.h"
#include "game/options/GameData.h"

SCENE_CLASS(AudioDispatcher, Component)

float AudioDispatcher::MaxDistance() {
    return Edition::Current().battle.hearing;
}

void AudioDispatcher::WhenWoken() {
    instance = this;
    Dispatcher::Subscribe(EventId::SettingsSubmited, this, &AudioDispatcher::SetAudioSourcesVolume);
    Dispatcher::Subscribe(EventId::BattleSettingsSubmited, this, &AudioDispatcher::SetAudioSourcesVolume);
    Dispatcher::Subscribe(EventId::SoundVolumeChanged, this, &AudioDispatcher::SetAudioSourcesVolume);
    Dispatcher::Subscribe(EventId::BeforeReconnecting, this, &AudioDispatcher::Init);  // the old room's sounds end
    Init();
}

void AudioDispatcher::BeforeFirstFrame() {
    // Started once. Init replaces the pool's contents but not this routine, which goes on with the
    // new list.
    Run(SourcesCleaning());
}

// Empties the pool and fills it again, both at the start and before a reconnection. lastInsertId
// isn't reset, so the new sources get other ids than the old ones.
void AudioDispatcher::Init() {
    for (auto& insert : audioSourceInserts)
        if (insert.source && !insert.IsAttachedToSpecificSceneObject) insert.source->object.Destroy();
    audioSourceInserts.clear();  // sources on vehicles end with the vehicles

    // The first sources are all for Master. Other channels get theirs from FindFreeInsert when
    // they are first needed.
    for (int i = 0; i < AUDIO_SOURCE_AMOUNT; ++i)
        audioSourceInserts.push_back(AudioSourceInsert::CreateAudioSource(lastInsertId++, Channel::Master, &object));
    SetAudioSourcesVolume();
}

void AudioDispatcher::SetAudioSourcesVolume() {
    for (auto& insert : audioSourceInserts)
        if (insert.source) insert.source->volume = DeviceSettings::SoundVolume();
}

// A source is free if it has the right channel, is silent and doesn't belong to a particular
// object. The reference points into a vector, so use it before anything is added to or erased from
// the pool.
AudioSourceInsert& AudioDispatcher::FindFreeInsert(Channel channel) {
    for (auto& insert : audioSourceInserts)
        if (insert.channel == channel && insert.source && !insert.source->IsPlaying() && !insert.IsAttachedToSpecificSceneObject)
            return insert;
    return audioSourceInserts.emplace_back(AudioSourceInsert::CreateAudioSource(lastInsertId++, channel, &object));
}

constexpr double instant = 0.05;  // seconds; sounds that begin within this time count as simultaneous

// The same sound may be requested twice at once, by a page that closes and by the button that closes it. Playing both would only
// double the volume.
static bool HasJustBegun(const std::vector<AudioSourceInsert>& inserts, const Shared<AudioClip>& clip, Vec3 position) {
    constexpr float sameSpot = 1;  // metres
    // A clip started at 10.00 s and requested again at 10.03 s on the same spot is dropped; at
    // 10.06 s it plays. Elsewhere on the map it plays at once, and so does a clip whose first
    // sound has been stopped.
    return std::ranges::any_of(inserts, [&](const AudioSourceInsert& insert) {
        return insert.source && insert.source->clip == clip && insert.source->IsPlaying() && Now::time - insert.lastPlayed < instant &&
               Distance(insert.source->object.Position(), position) < sameSpot;
    });
}

struct Variation {
    float pitch = 1, volume = 1;
};

// The same shot again and again tires the ear, so each one is a little higher or lower than the last. Two at the same instant, from two
// places, would add up to a peak of twice the height, so the second one is softer.
static Variation VariationOf(const std::vector<AudioSourceInsert>& inserts, const Shared<AudioClip>& clip) {
    constexpr double soon = 0.9;  // seconds; a countdown's beats are slower, and stay the same
    constexpr std::array pitches{1.f, 1.04f, 0.97f, 1.02f, 0.95f};
    const AudioSourceInsert* last = nullptr;
    // Finds the latest use of the clip, whether or not it still sounds. If two have the same time,
    // the later one in the list wins.
    for (const auto& insert : inserts)
        if (insert.source && insert.source->clip == clip && (!last || insert.lastPlayed >= last->lastPlayed)) last = &insert;
    if (!last || Now::time - last->lastPlayed > soon) return {};
    // The pitches are taken in turn: after 1 comes 1.04, and after 0.95, at index 4, comes (4 + 1)
    // % 5 = 0, so 1 again. A pitch that isn't in the list gives index 5 and leads to 1.04. The
    // exact comparison works because the pitches set from here are copies of these values.
    const auto previous = std::ranges::find(pitches, last->source->pitch) - pitches.begin();
    return {.pitch = pitches[size_t(previous + 1) % pitches.size()], .volume = Now::time - last->lastPlayed < instant ? 0.6f : 1};
}

// For sounds without a place, such as clicks. They play at the dispatcher's own position and at
// pitch 1, without the variation.
void AudioDispatcher::PlayClip(const Shared<AudioClip>& clip) {
    if (!instance || !clip || HasJustBegun(instance->audioSourceInserts, clip, instance->object.Position())) return;
    // In battle, sounds of the channel Master come from a place on the map. A click would be too far away there to be heard.
    auto& insert = instance->FindFreeInsert(GameData::IsHangarScene() ? Channel::Master : Channel::SpatialBlendOff);
    insert.source->clip = clip;
    insert.source->volume = DeviceSettings::SoundVolume();
    insert.source->pitch = 1;
    insert.source->loop = false;
    // An earlier use may have left the source attached to another object.
    insert.source->object.Parent(insert.initialParent);
    insert.source->object.Position(instance->object.Position());
    insert.Play();
}

// The other overloads end here. The volume is used as given, so the caller must already have
// multiplied it by the player's setting.
void AudioDispatcher::PlayClipAtPosition(const Shared<AudioClip>& clip, float volume, Channel channel, Vec3 position,
                                         const Ref<SceneObject>& parent, bool needLoop) {
    if (!instance || !clip) return;
    const auto camera = Camera::Main();
    // A sound that begins out of earshot is dropped for good. Even a loop won't start when the
    // camera comes closer, unless it is requested again. Without a camera nothing is too far.
    if (camera && Distance(camera->object.Position(), position) > MaxDistance()) return;
    // Loops skip this check and the variation below, so two equal loops may start together and
    // both keep pitch 1.
    if (!needLoop && HasJustBegun(instance->audioSourceInserts, clip, position)) return;

    // Worked out before the source is filled, because FindFreeInsert may return the very source
    // whose pitch and time are compared here.
    const Variation variation = needLoop ? Variation{} : VariationOf(instance->audioSourceInserts, clip);
    auto& insert = instance->FindFreeInsert(channel);
    insert.source->clip = clip;
    insert.source->volume = volume * variation.volume;
    insert.source->pitch = variation.pitch;
    insert.source->loop = needLoop;
    // With a parent the sound moves along with that object. It may also end with it, which is why
    // the loops over the pool test `source` first.
    insert.source->object.Parent(parent ? parent : insert.initialParent);
    insert.source->object.Position(position);
    insert.Play();
}

// The position comes from the parent, so it mustn't be null here. The overloads that take a
// position accept a null parent.
void AudioDispatcher::PlayClipAtPosition(const Shared<AudioClip>& clip, const Ref<SceneObject>& parent) {
    PlayClipAtPosition(clip, DeviceSettings::SoundVolume(), Channel::Master, parent->Position(), parent);
}

void AudioDispatcher::PlayClipAtPosition(const Shared<AudioClip>& clip, Vec3 position, const Ref<SceneObject>& parent) {
    PlayClipAtPosition(clip, DeviceSettings::SoundVolume(), Channel::Master, position, parent);
}

// The volume is a share of the player's setting: 0.8 at a setting of 0.5 plays at 0.4.
void AudioDispatcher::PlayClipAtPosition(const Shared<AudioClip>& clip, Vec3 position, float volume, const Ref<SceneObject>& parent) {
    PlayClipAtPosition(clip, DeviceSettings::SoundVolume() * volume, Channel::Master, position, parent);
}

// The parent mustn't be null. This is the short way to start a loop, which then sounds until Stop
// is called for its clip or its source ends.
void AudioDispatcher::PlayClipAtPosition(const Shared<AudioClip>& clip, float volume, const Ref<SceneObject>& parent, bool needLoop) {
    PlayClipAtPosition(clip, DeviceSettings::SoundVolume() * volume, Channel::Master, parent->Position(), parent, needLoop);
}

// Here too the parent gives the position and mustn't be null.
void AudioDispatcher::PlayClipAtPosition(const Shared<AudioClip>& clip, float volume, Channel channel, const Ref<SceneObject>& parent) {
    PlayClipAtPosition(clip, DeviceSettings::SoundVolume() * volume, channel, parent->Position(), parent);
}

void AudioDispatcher::PlayClipAtPosition(const Shared<AudioClip>& clip, Channel channel, Vec3 position, const Ref<SceneObject>& parent) {
    PlayClipAtPosition(clip, DeviceSettings::SoundVolume(), channel, position, parent);
}

static bool Plays(const AudioSourceInsert& insert, const Shared<AudioClip>& clip) {
    return insert.source && insert.source->clip == clip && insert.source->IsPlaying();
}

// Silences each source that plays the clip, wherever it is, including those made by
// CreateAudioSource. The sources stay in the pool for later use.
void AudioDispatcher::Stop(const Shared<AudioClip>& clip) {
    if (!instance) return;
    for (auto& insert : instance->audioSourceInserts)
        if (Plays(insert, clip)) insert.source->Stop();
}

bool AudioDispatcher::IsPlaying(const Shared<AudioClip>& clip) {
    return instance && std::ranges::any_of(instance->audioSourceInserts, [&](auto& insert) { return Plays(insert, clip); });
}

// Positions exactly 10 metres apart no longer count as beside each other.
bool AudioDispatcher::IsPlayingBeside(const Shared<AudioClip>& clip, Vec3 place) {
    constexpr float beside = 10;  // metres
    return instance && std::ranges::any_of(instance->audioSourceInserts, [&](auto& insert) {
               return Plays(insert, clip) && Distance(insert.source->object.Position(), place) < beside;
           });
}

// Gives the target object a source of its own, which the caller controls. It is also entered in
// the pool's list, so that changes of the volume setting and Stop reach it. Without an instance
// the source is still made, but isn't listed.
Ref<AudioSource> AudioDispatcher::CreateAudioSource(const Ref<SceneObject>& targetObject, Channel channel) {
    const auto insert = AudioSourceInsert::CreateAudioSourceOn(targetObject, channel);
    if (instance) {
        ++instance->lastInsertId;
        instance->audioSourceInserts.push_back(insert);
    }
    return insert.source;
}

Routine AudioDispatcher::SourcesCleaning() {
    for (;;) {
        CleanSources();
        co_await Seconds(SOURCES_CLEANING_INTERVAL);
    }
}

void AudioDispatcher::CleanSources() {
    // Goes from the end, so erasing an entry moves only those already visited, and the newest
    // sources are the first to go. It stops as soon as the pool is back to AUDIO_SOURCE_AMOUNT:
    // with three too many, at most three are removed.
    for (size_t i = audioSourceInserts.size(); i-- > 0 && audioSourceInserts.size() > AUDIO_SOURCE_AMOUNT;) {
        const auto& insert = audioSourceInserts[i];
        if (insert.source) {
            // These stay even if the pool is too large, so it may remain above the amount until a
            // later round.
            if (insert.IsAttachedToSpecificSceneObject || insert.IsPlayedRecently() || insert.source->IsPlaying()) continue;
            insert.source->object.Destroy();
        }
        // Also reached for an entry whose source is already gone, where there is nothing left to
        // destroy.
        audioSourceInserts.erase(audioSourceInserts.begin() + static_cast<std::ptrdiff_t>(i));
    }
}
