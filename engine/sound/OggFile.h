#pragma once

#include "engine/sound/AudioClip.h"

#include <vorbis/vorbisfile.h>

#include <string_view>

// Reads an OGG Vorbis file in memory. Throws std::runtime_error if it is damaged or something else.
class OggFile {
public:
    explicit OggFile(std::string_view bytes);
    ~OggFile() { ov_clear(&file); }
    OggFile(const OggFile&) = delete;

    double Seconds() { return ov_time_total(&file, -1); }
    int Channels() { return ov_info(&file, -1)->channels; }
    int Rate() { return int(ov_info(&file, -1)->rate); }

    AudioClip::Samples Unpack();

    // For streaming.
    void Seek(double seconds) { ov_time_seek(&file, seconds); }
    std::vector<int16_t> Read(size_t count);  // `count` samples, both channels together; fewer or none at the end

private:
    std::string_view bytes;
    size_t place = 0;
    OggVorbis_File file{};
};
