#pragma once

#include "engine/sound/OggFile.h"

// Feeds a voice of the device piece by piece with a clip that is too long to be kept unpacked.
class AudioStream {
public:
    AudioStream(const Shared<AudioClip>& clip, double seconds, unsigned source);  // from that second of the clip on
    ~AudioStream();                                                               // silences the source

    // Unpacks a piece or two; once a frame. Starts the source, also one that had run dry.
    void Feed(bool loop);
    bool Ended() const { return unpacked; }  // what is left lies with the source

private:
    static constexpr int pieces = 16;  // of a tenth of a second each: it plays on through a frame of 1.6 s
    static constexpr int piecesPerFrame = 2;

    Shared<AudioClip> clip;
    OggFile file;
    unsigned source;
    unsigned buffers[pieces] = {};
    std::vector<unsigned> free;
    bool unpacked = false;
};
