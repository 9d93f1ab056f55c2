#pragma once

#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/sound/AudioSource.h"

// One of the dispatcher's sources of sound.
class AudioSourceInsert {
public:
    // Where its sounds come from: from their place in battle and from everywhere in the hangar; Voice and SpatialBlendOff
    // always from everywhere, Crash always from its place.
    INNER_ENUM(Channel, Master, Voice, Crash, SpatialBlendOff)
    static constexpr double RECENTLY_DURATION = 20;  // seconds; so long a source is kept after its last sound began

    Ref<AudioSource> source;         // gone when what it followed was destroyed
    Ref<SceneObject> initialParent;  // to which it returns after a sound that followed something
    Channel channel = Channel::Master;
    double lastPlayed = 0;
    bool IsAttachedToSpecificSceneObject = false;  // somebody else's own: never lent out, moved or removed

    bool IsPlayedRecently() const;
    void Play();

    // On a new object below `parent`, or on somebody's own object.
    static AudioSourceInsert CreateAudioSource(int id, Channel channel, const Ref<SceneObject>& parent);
    static AudioSourceInsert CreateAudioSourceOn(const Ref<SceneObject>& targetObject, Channel channel);

private:
    AudioSourceInsert(const Ref<SceneObject>& object, Channel channel);
};
