#pragma once

#include <array>
#include <filesystem>
#include <vector>

inline constexpr int SampleRate = 48000;

// One channel or two of the same length; samples lie within -1..1 when the sound is finished.
struct Sound {
    std::vector<std::vector<float>> channels;

    size_t Length() const { return channels[0].size(); }
    // `quality` is Vorbis's, from -0.1 to 1.
    void WriteOgg(const std::filesystem::path& file, float quality, int rate = SampleRate) const;  // throws std::runtime_error
};
