#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "game/world/sound/AudioSourceInsert.h"

// Plays the game's short sounds: clicks, shots, crashes, voices. One stands in the hangar and in every battle.
//     AudioDispatcher::PlayClip(clickSound);
//     AudioDispatcher::PlayClipAtPosition(shotSound, shotPoint->Position());
// A clip given with `parent` moves along with it.
class AudioDispatcher : public Component {
public:
    using Channel = AudioSourceInsert::Channel;

    static constexpr int AUDIO_SOURCE_AMOUNT = 5;                     // kept for reuse; more are made as needed, and removed again
    static constexpr float MAX_DISTANCE = 65, MAX_DISTANCE_OV = 200;  // metres
    static constexpr double SOURCES_CLEANING_INTERVAL = 10;           // seconds

    static inline Ref<AudioDispatcher> instance;

    static void PlayClip(const Shared<AudioClip>& clip);

    // Only this form takes the volume as it is; the others multiply it with that of the settings.
    static void PlayClipAtPosition(const Shared<AudioClip>& clip, float volume, Channel channel, Vec3 position,
                                   const Ref<SceneObject>& parent = {}, bool needLoop = false);
    static void PlayClipAtPosition(const Shared<AudioClip>& clip, const Ref<SceneObject>& parent);
    static void PlayClipAtPosition(const Shared<AudioClip>& clip, Vec3 position, const Ref<SceneObject>& parent = {});
    static void PlayClipAtPosition(const Shared<AudioClip>& clip, Vec3 position, float volume, const Ref<SceneObject>& parent = {});
    static void PlayClipAtPosition(const Shared<AudioClip>& clip, float volume, const Ref<SceneObject>& parent, bool needLoop);
    static void PlayClipAtPosition(const Shared<AudioClip>& clip, float volume, Channel channel, const Ref<SceneObject>& parent);
    static void PlayClipAtPosition(const Shared<AudioClip>& clip, Channel channel, Vec3 position, const Ref<SceneObject>& parent = {});

    static void Stop(const Shared<AudioClip>& clip);
    static bool IsPlaying(const Shared<AudioClip>& clip);

    // A source for the caller alone, on the given object. The dispatcher only sets its volume when that of the settings changes.
    static Ref<AudioSource> CreateAudioSource(const Ref<SceneObject>& targetObject, Channel channel);

    static float MaxDistance();  // of the main camera from a sound that is still played

    void WhenWoken() override;
    void BeforeFirstFrame() override;

private:
    void Init();
    void SetAudioSourcesVolume();
    AudioSourceInsert& FindFreeInsert(Channel channel);
    Routine SourcesCleaning();
    void CleanSources();

    int lastInsertId = 0;  // counts all that were ever made; it is in the names of their objects
    std::vector<AudioSourceInsert> audioSourceInserts;
};
