#pragma once

#include "engine/base/BackgroundWork.h"
#include "engine/objects/Shared.h"

#include <atomic>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// A mono or stereo sound. A short clip is unpacked in the background as soon as it is loaded; the device unpacks a long one piece by piece.
// A damaged clip is logged and stays silent.
class AudioClip {
public:
    struct Samples {
        std::vector<int16_t> values;
        int channels = 1, rate = 44100;
    };

    std::string name;

    // From the resource folder "Sounds"; "bundle:name" gives none if that bundle lacks it. The same name always gives the same clip.
    static Shared<AudioClip> Load(const std::string& name);
    static Shared<AudioClip> FromOgg(std::string bytes, std::string name);

    float Length() const { return length; }  // seconds

    // For the sound device.
    bool IsLong() const { return length > 20; }
    std::string_view Packed() const { return ogg; }  // a long clip's file; valid while the clip lives
    const Samples* Unpacked();                       // a short clip's samples; none until they are ready, or if it is damaged
    bool IsReady() { return DeviceBuffer() || IsLong() || Unpacked() || ogg.empty(); }
    unsigned DeviceBuffer() const;       // the device's copy of the samples; 0 while it has none
    void DeviceBuffer(unsigned buffer);  // drops the unpacked samples, which are no longer needed

    ~AudioClip();
    AudioClip(const AudioClip&) = delete;

private:
    AudioClip() = default;
    void BeginUnpacking();

    float length = 0;
    std::string ogg;
    std::atomic<bool> unwanted = false;  // the clip is being destroyed, so don't begin to unpack it
    BackgroundWork<Samples> unpacking;   // its destructor waits for the thread that reads the two above, so it must stay below them
    Samples samples;
    unsigned deviceBuffer = 0;
    int device = 0;  // AudioDevice::Opened() when the buffer was made; another device doesn't have that buffer
};
