#pragma once

#include <vector>

#include "engine/sound/AudioSource.h"

// Plays its sounds at random, with pauses in between, such as birdsong. With `loop`, it chooses one sound that then repeats for ever, such
// as wind.
class AudioRandomLoop : public Component {
public:
    std::vector<Shared<AudioClip>> clips;
    float minDelay = 1, maxDelay = 2;  // seconds between two sounds
    float minPitch = 0.95f, maxPitch = 1.05f;
    float spatialBlend = 0;  // 0: heard the same everywhere, 1: from its place
    bool loop = false;

    void WhenWoken() override;
    void BeforeFirstFrame() override;

private:
    void UpdateVolume();
    void Play();
    Routine LoopPlaying();

    Ref<AudioSource> audioSource;
};
