#pragma once

#include "engine/math/Vec.h"
#include "engine/sound/AudioClip.h"

#include <memory>

// Something that plays one clip at a time, and short ones beside it. It goes by the game's clock, whether or not there is
// anything to hear it with. It falls silent when it is destroyed.
class SoundSource {
public:
    std::shared_ptr<AudioClip> clip;
    float volume = 1;  // 0 to 1; more counts as 1
    float pitch = 1;
    bool loop = false;
    float spatialBlend = 0;                    // 0: the same everywhere, 1: from its place
    float minDistance = 1, maxDistance = 500;  // from full volume to none, along a straight line
    float spread = 0;                          // degrees of the listener's surroundings that the sound fills
    float cutoff = openCutoff;                 // Hz; what is higher is muffled
    Vec3 position;

    static constexpr float openCutoff = 22000;

    SoundSource();
    ~SoundSource();
    SoundSource(const SoundSource&) = delete;
    SoundSource& operator=(const SoundSource&) = delete;

    void Play();  // from the start
    void PlayOneShot(std::shared_ptr<AudioClip> clip, float volume = 1);
    void Stop();  // one-shots too
    bool Playing() const;
    float Time() const;  // seconds into the clip
};
