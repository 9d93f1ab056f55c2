#pragma once

#include <memory>
#include <string>

// A sound that can be played: OGG Vorbis, decoded in the background. A damaged one is logged and silent.
class AudioClip {
public:
    std::string name;

    static std::shared_ptr<AudioClip> FromOgg(std::string bytes, std::string name);
    ~AudioClip();

    float Length() const { return length; }  // seconds

    struct Samples;

private:
    AudioClip() = default;
    friend class Mixer;
    float length = 0;
    std::shared_ptr<Samples> samples;
};
