#pragma once

#include <limits>
#include <vector>

#include "engine/objects/Shared.h"
#include "game/sound/VoiceEventKey.h"

class AudioClip;

// A line: one of the things that the recorded voice can say, with rules that keep it from being said too often.
struct VoiceClip {
    static constexpr float DEFAULT_VOICE_VOLUME_RATIO = 2;  // in battle, relative to other sounds

    VoiceEventKey eventKey{};
    std::vector<Shared<AudioClip>> variantSounds;
    float intervalLimitSeconds = 0;  // the shortest time between two plays
    int triesLimit = 0;              // of this many requests, only the first and the last are played; 0: all
    float priority = 0;              // only a line of at least this priority may interrupt it

    double lastPlayedTime = -std::numeric_limits<double>::infinity();
    int tries = 0;
    Shared<AudioClip> currentSound;

    bool CheckPlaybackAvailability();  // counts a try
    void Play(float volume);           // the hangar ignores the volume
    bool IsPlaying() const;
    void Stop() const;
};
