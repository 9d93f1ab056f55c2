#pragma once

#include "engine/content/BackgroundWork.h"
#include "engine/objects/Shared.h"

#include <cstdint>
#include <string>
#include <vector>

// A sound that can be played, of one or two channels. It is unpacked in the background when it is first heard.
// A damaged one is logged and silent.
class AudioClip {
public:
    struct Samples {
        std::vector<int16_t> values;
        int channels = 1, rate = 44100;
    };

    std::string name;

    static Shared<AudioClip> Load(const std::string& name);  // from the resources' folder "Sounds"; "bundle:name" is none when that bundle
                                                             // lacks it. The same name gives the same clip
    static Shared<AudioClip> FromOgg(std::string bytes, std::string name);

    float Length() const { return length; }  // seconds

    // For the sound device. Asking begins the unpacking; none until it is done.
    const Samples* Unpacked();
    void Forget() { samples = {}; }  // the device has its own copy
    unsigned deviceBuffer = 0;

    ~AudioClip();
    AudioClip(const AudioClip&) = delete;

private:
    AudioClip() = default;

    float length = 0;
    std::string ogg;
    BackgroundWork<Samples> unpacking;
    Samples samples;
};
