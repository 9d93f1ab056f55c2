#include "game/sound/AudioSourceInsert.h"

#include "engine/objects/SceneObject.h"
#include "game/foundation/tools/Format.h"
#include "game/link/profile/DeviceSettings.h"
#include "game/options/GameData.h"
#include "game/sound/AudioDispatcher.h"
#include "game/sound/AudioObstacleCutoff.h"

bool AudioSourceInsert::IsPlayedRecently() const {
    return Now::time < lastPlayed + RECENTLY_DURATION;
}

void AudioSourceInsert::Play() {
    source->Play();
    if (const auto cutoff = source->object.Get<AudioObstacleCutoff>())
        cutoff->EachFrame();  // otherwise a short sound would begin as muffled as the last one
    lastPlayed = Now::time;
}

AudioSourceInsert::AudioSourceInsert(const Ref<SceneObject>& object, Channel channel) : initialParent(object->Parent()), channel(channel) {
    source = object->Add<AudioSource>();
    source->playWhenShown = false;
    source->maxDistance = AudioDispatcher::MaxDistance();
    source->spread = 179;  // degrees: never from one side only
    const bool fromItsPlace = channel == Channel::Crash || (channel == Channel::Master && !GameData::IsHangarScene());
    source->spatialBlend = fromItsPlace ? 1 : 0;
}

AudioSourceInsert AudioSourceInsert::CreateAudioSource(int id, Channel channel, const Ref<SceneObject>& parent) {
    const auto object = SceneObject::Create(Format("AudioSource_{0} ({1})", {std::to_string(id), ToString(channel)}), parent);
    AudioSourceInsert insert(object, channel);

    // The cutoff casts a ray in each frame while its source plays, which is too much for weak devices.
    if (insert.source->spatialBlend > 0 && DeviceSettings::GraphicsLevel() > GraphicsLevel::mediumQuality)
        object->Add<AudioObstacleCutoff>();
    return insert;
}

AudioSourceInsert AudioSourceInsert::CreateAudioSourceOn(const Ref<SceneObject>& targetObject, Channel channel) {
    AudioSourceInsert insert(targetObject, channel);
    insert.IsAttachedToSpecificSceneObject = true;
    return insert;
}
