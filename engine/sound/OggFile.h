#pragma once

#include "engine/sound/AudioClip.h"

#include <vorbis/vorbisfile.h>

#include <string_view>

// An OGG Vorbis file in memory, opened for reading. What is no such file throws std::runtime_error.
class OggFile {
public:
    explicit OggFile(std::string_view bytes);
    ~OggFile() { ov_clear(&file); }
    OggFile(const OggFile&) = delete;

    double Seconds() { return ov_time_total(&file, -1); }
    AudioClip::Samples Unpack();

private:
    std::string_view bytes;
    size_t place = 0;
    OggVorbis_File file{};
};
