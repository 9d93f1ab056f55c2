#pragma once

#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/sound/AudioSource.h"

// One of the AudioDispatcher's sources.
class AudioSourceInsert {
public:
    // Where its sounds come from. Master: from their position in battle, from everywhere in the hangar. Voice and SpatialBlendOff: always
    // from everywhere. Crash: always from their position.
    INNER_ENUM(Channel, Master, Voice, Crash, SpatialBlendOff)
    static constexpr double RECENTLY_DURATION = 20;  // seconds that a source is kept after its last sound began

    Ref<AudioSource> source;         // null if the object that it followed was destroyed
    Ref<SceneObject> initialParent;  // the source returns there after a sound that followed something
    Channel channel = Channel::Master;
    double lastPlayed = 0;
    bool IsAttachedToSpecificSceneObject = false;  // belongs to someone else: never reused, moved or removed

    bool IsPlayedRecently() const;
    void Play();

    // Creates a source on a new object below `parent`, or on an existing object.
    static AudioSourceInsert CreateAudioSource(int id, Channel channel, const Ref<SceneObject>& parent);
    static AudioSourceInsert CreateAudioSourceOn(const Ref<SceneObject>& targetObject, Channel channel);

private:
    AudioSourceInsert(const Ref<SceneObject>& object, Channel channel);
};
