#pragma once

#include <limits>
#include <vector>

#include "engine/objects/Shared.h"
#include "game/world/sound/VoiceEventKey.h"

class AudioClip;

// One line of the voice, with the rules that keep it from nagging.
struct VoiceClip {
    static constexpr float DEFAULT_VOICE_VOLUME_RATIO = 2;  // in battle, to other sounds

    VoiceEventKey eventKey{};
    std::vector<Shared<AudioClip>> variantSounds;
    float intervalLimitSeconds = 0;  // between two plays, at least
    int triesLimit = 0;              // of so many requests the first and the last pass
    float priority = 0;              // while it is heard, only a line of at least this priority takes its place

    double lastPlayedTime = -std::numeric_limits<double>::infinity();
    int tries = 0;
    Shared<AudioClip> currentSound;

    bool CheckPlaybackAvailability();  // counts a try
    void Play(float volume);           // the hangar ignores the volume
    bool IsPlaying() const;
    void Stop() const;
};
