#pragma once

#include "engine/sound/AudioDevice.h"

#include <filesystem>
#include <fstream>
#include <functional>

// A device that renders into memory, as fast as the game asks for it.
class MemoryDevice : public AudioDevice {
public:
    static constexpr int rate = 48000;

    explicit MemoryDevice(int voices);
    void Update(double seconds) override;  // renders `seconds` of sound

    std::vector<float> samples;  // of the last frame: left, right, left, right ...

private:
    explicit MemoryDevice(ALCdevice* device, int voices);

    ALCdevice* device;
    double due = 0;
};

// Records every call in a file, so that a battle's sounds can be played again later, all together or by kinds.
class RecordedDevice : public MemoryDevice {
public:
    RecordedDevice(const std::filesystem::path& file, int voices);

    int Start(const Shared<AudioClip>& clip, double seconds, const Heard& heard) override;
    void Change(int voice, const Heard& heard) override;
    void Stop(int voice) override;
    void FinishAlone(int voice) override;
    void Update(double seconds) override;

    using FindClip = std::function<Shared<AudioClip>(const std::string& name)>;  // none leaves the clip out
    static void Replay(std::istream& record, MemoryDevice& device, const FindClip& find, const std::function<void()>& afterFrame);

private:
    void Write(const Heard& heard);

    std::ofstream out;
};
