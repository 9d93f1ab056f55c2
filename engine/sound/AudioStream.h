#pragma once

#include "engine/sound/OggFile.h"

// Streams a clip that is too long to be kept unpacked to one of the device's voices.
class AudioStream {
public:
    AudioStream(const Shared<AudioClip>& clip, double seconds, unsigned source);  // starts `seconds` into the clip
    ~AudioStream();                                                               // silences the source

    // Call this once a frame. It unpacks the next pieces, and starts the source if it is new or ran dry.
    void Feed(bool loop);
    bool Ended() const { return unpacked; }  // the source may still be playing the last pieces

private:
    static constexpr int pieces = 16;  // of 0.1 s each, so the sound survives a frame of 1.6 s
    static constexpr int piecesPerFrame = 2;

    Shared<AudioClip> clip;
    OggFile file;
    unsigned source;
    unsigned buffers[pieces] = {};
    std::vector<unsigned> free;
    bool unpacked = false;
};
