#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"
#include "game/sound/AudioSourceInsert.h"

// Plays the game's short sounds: clicks, shots, crashes, voices. The hangar and every battle have one.
//     AudioDispatcher::PlayClip(clickSound);
//     AudioDispatcher::PlayClipAtPosition(shotSound, shotPoint->Position());
// A clip with a `parent` moves along with it.
class AudioDispatcher : public Component {
public:
    using Channel = AudioSourceInsert::Channel;  // says whether a sound comes from its place or from everywhere

    static constexpr int AUDIO_SOURCE_AMOUNT = 5;            // kept for reuse; more are created if needed, and removed again
    static constexpr double SOURCES_CLEANING_INTERVAL = 10;  // seconds

    static inline Ref<AudioDispatcher> instance;

    static void PlayClip(const Shared<AudioClip>& clip);

    // Only this overload takes the volume as it is; the others multiply it by that of the settings.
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
    static bool IsPlayingBeside(const Shared<AudioClip>& clip, Vec3 place);

    // Creates a source on the given object for the caller alone. The dispatcher only adapts its volume when the settings change.
    static Ref<AudioSource> CreateAudioSource(const Ref<SceneObject>& targetObject, Channel channel);

    static float MaxDistance();  // metres; sounds farther from the main camera aren't played

    void WhenWoken() override;
    void BeforeFirstFrame() override;

private:
    void Init();
    void SetAudioSourcesVolume();
    AudioSourceInsert& FindFreeInsert(Channel channel);
    Routine SourcesCleaning();
    void CleanSources();

    int lastInsertId = 0;  // counts all sources that were ever created; part of their objects' names
    std::vector<AudioSourceInsert> audioSourceInserts;
};
