#include "engine/sound/RecordedDevice.h"

#include <AL/alc.h>
#include <AL/alext.h>

#include <map>
#include <thread>

namespace {
template <class Function>
Function Extension(ALCdevice* device, const char* name) {
    return reinterpret_cast<Function>(alcGetProcAddress(device, name));
}

constexpr int attributes[] = {ALC_FORMAT_CHANNELS_SOFT,
                              ALC_STEREO_SOFT,
                              ALC_FORMAT_TYPE_SOFT,
                              ALC_FLOAT_SOFT,
                              ALC_FREQUENCY,
                              MemoryDevice::rate,
                              ALC_HRTF_SOFT,
                              ALC_FALSE,
                              ALC_OUTPUT_LIMITER_SOFT,
                              ALC_TRUE,
                              0,
                              0};
}

MemoryDevice::MemoryDevice(int voices)
    : MemoryDevice(Extension<LPALCLOOPBACKOPENDEVICESOFT>(nullptr, "alcLoopbackOpenDeviceSOFT")(nullptr), voices) {}

MemoryDevice::MemoryDevice(ALCdevice* device, int voices) : AudioDevice(device, attributes, voices), device(device) {}

void MemoryDevice::Update(double seconds) {
    AudioDevice::Update(seconds);
    due += seconds * rate;
    const int count = int(due);
    due -= count;
    samples.resize(size_t(count) * 2);
    static const auto render = Extension<LPALCRENDERSAMPLESSOFT>(device, "alcRenderSamplesSOFT");
    render(device, samples.data(), count);
}

RecordedDevice::RecordedDevice(const std::filesystem::path& file, int voices) : MemoryDevice(voices), out(file) {}

// Each line is one call. Its first letter says which: s Start, c Change, e Stop, a FinishAlone, f Update. The voice's number follows, and
// for s and c how it is heard.
void RecordedDevice::Write(const Heard& heard) {
    const Vec3& way = heard.direction;
    out << ' ' << heard.gain << ' ' << heard.pitch << ' ' << way.x << ' ' << way.y << ' ' << way.z << ' ' << heard.spread << ' '
        << heard.cutoff << ' ' << heard.loop;
}

int RecordedDevice::Start(const Shared<AudioClip>& clip, double seconds, const Heard& heard) {
    const int voice = MemoryDevice::Start(clip, seconds, heard);
    if (voice < 0) return voice;
    out << "s " << voice;
    Write(heard);
    out << ' ' << seconds << ' ' << clip->name << '\n';
    return voice;
}

void RecordedDevice::Change(int voice, const Heard& heard) {
    MemoryDevice::Change(voice, heard);
    out << "c " << voice;
    Write(heard);
    out << '\n';
}

void RecordedDevice::Stop(int voice) {
    MemoryDevice::Stop(voice);
    out << "e " << voice << '\n';
}

void RecordedDevice::FinishAlone(int voice) {
    MemoryDevice::FinishAlone(voice);
    out << "a " << voice << '\n';
}

void RecordedDevice::Update(double seconds) {
    MemoryDevice::Update(seconds);
    out << "f " << seconds << '\n';
}

void RecordedDevice::Replay(std::istream& record, MemoryDevice& device, const FindClip& find, const std::function<void()>& afterFrame) {
    std::map<int, int> voices;  // from the numbers in the record to those on this device
    Heard heard;
    const auto read = [&] {
        Vec3& way = heard.direction;
        record >> heard.gain >> heard.pitch >> way.x >> way.y >> way.z >> heard.spread >> heard.cutoff >> heard.loop;
    };
    for (char what = 0; record >> what;) {
        if (what == 'f') {
            double seconds = 0;
            record >> seconds;
            device.Update(seconds);
            afterFrame();
            continue;
        }
        int voice = 0;
        record >> voice;
        const auto now = voices.find(voice);
        const bool isPlayed = now != voices.end();
        if (what == 's') {
            double seconds = 0;
            std::string name;
            read();
            std::getline(record >> seconds >> std::ws, name);
            voices.erase(voice);
            const auto clip = find(name);
            if (!clip) continue;
            while (!clip->IsReady()) std::this_thread::yield();
            if (const int started = device.Start(clip, seconds, heard); started >= 0) voices[voice] = started;
        } else if (what == 'c') {
            read();
            if (isPlayed) device.Change(now->second, heard);
        } else if (isPlayed) {
            if (what == 'e') device.Stop(now->second);
            if (what == 'a') device.FinishAlone(now->second);
            voices.erase(now);
        }
    }
}
