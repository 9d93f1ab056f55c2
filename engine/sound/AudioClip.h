#pragma once

#include "engine/base/BackgroundWork.h"
#include "engine/objects/Shared.h"

#include <atomic>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// A sound that can be played, of one or two channels. It is unpacked in the background as soon as it is loaded, unless it is so long
// that the device unpacks it piece by piece. A damaged one is logged and silent.
class AudioClip {
public:
    struct Samples {
        std::vector<int16_t> values;
        int channels = 1, rate = 44100;
    };

    std::string name;

    // From the resources' folder "Sounds"; "bundle:name" is none when that bundle lacks it. The same name gives the same clip.
    static Shared<AudioClip> Load(const std::string& name);
    static Shared<AudioClip> FromOgg(std::string bytes, std::string name);

    float Length() const { return length; }  // seconds

    // For the sound device.
    bool IsLong() const { return length > 20; }
    std::string_view Packed() const { return ogg; }  // of a long one, as long as the clip lives
    const Samples* Unpacked();                       // of a short one; none until it is ready, and of a damaged one
    bool IsReady() { return DeviceBuffer() || IsLong() || Unpacked() || ogg.empty(); }
    unsigned DeviceBuffer() const;       // the device's copy; 0 while it has none
    void DeviceBuffer(unsigned buffer);  // what was unpacked isn't needed any more

    ~AudioClip();
    AudioClip(const AudioClip&) = delete;

private:
    AudioClip() = default;
    void BeginUnpacking();

    float length = 0;
    std::string ogg;
    std::atomic<bool> unwanted = false;  // the clip is ending: if its turn to be unpacked hasn't come, it is left out
    BackgroundWork<Samples> unpacking;   // reads the two above, and is waited for before they go
    Samples samples;
    unsigned deviceBuffer = 0;
    int device = 0;  // what AudioDevice::Opened() was when it got the buffer: another device doesn't have that
};
