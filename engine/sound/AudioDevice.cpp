#include "engine/sound/AudioDevice.h"

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/math/Maths.h"
#include "engine/sound/AudioStream.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <AL/efx.h>
#include <algorithm>
#include <cassert>
#include <cstdlib>

namespace {
template <class Function>
Function Extension(const char* name) {
    return reinterpret_cast<Function>(alGetProcAddress(name));
}

// The device takes a gain for high frequencies instead of a cut-off. This is the gain that a simple low-pass filter with that cut-off has
// at 10 kHz.
float ShareOfHighs(float cutoff) {
    const float ratio = 10000 / std::max(cutoff, 10.f);
    return 1 / std::sqrt(1 + ratio * ratio);
}

// The device takes the radius of a ball at distance 1 instead of the angle that the sound fills. Above 180 degrees, the ball contains the
// listener, and the device takes the angle to be 360 - 180 / radius.
float BallRadius(float degrees) {
    return degrees <= 180 ? std::sin(degrees / 2 * Radians) : 1 / (2 - std::min(degrees, 359.f) / 180);
}
}

std::unique_ptr<AudioDevice> AudioDevice::Open(int voices) {
    assert(voices > 0);
    // Lets the system move the sound to a headset that is plugged in while the game runs. The library reads this option only from a file.
    const std::filesystem::path options = Device::DataFolder() / "sound.conf";
    if (Files::Write(options, "[pulse]\nallow-moves = true\n").empty()) setenv("ALSOFT_CONF", options.c_str(), /*replace=*/false);

    // The limiter turns ten simultaneous explosions down together. Without it, the device would clip their peaks.
    constexpr int attributes[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
    ALCdevice* device = alcOpenDevice(nullptr);
    return device ? std::make_unique<AudioDevice>(device, attributes, voices) : nullptr;
}

AudioDevice::AudioDevice(ALCdevice* device, const int* attributes, int count)
    : device(device), context(alcCreateContext(device, attributes)), voices(size_t(count)) {
    ++opened;
    alcMakeContextCurrent(context);
    alDistanceModel(AL_NONE);  // callers have worked out gain and direction
    for (Voice& voice : voices) {
        alGenSources(1, &voice.source);
        alSourcei(voice.source, AL_SOURCE_RELATIVE, AL_TRUE);
    }
    if (!alcIsExtensionPresent(device, "ALC_EXT_EFX")) return;
    Extension<LPALGENFILTERS>("alGenFilters")(1, &filter);
    Extension<LPALFILTERI>("alFilteri")(filter, AL_FILTER_TYPE, AL_FILTER_LOWPASS);
}

AudioDevice::~AudioDevice() {
    for (Voice& voice : voices) {
        voice.stream.reset();
        alDeleteSources(1, &voice.source);
    }
    if (filter) Extension<LPALDELETEFILTERS>("alDeleteFilters")(1, &filter);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
}

bool AudioDevice::IsLost() const {
    ALCint isConnected = ALC_TRUE;
    alcGetIntegerv(device, ALC_CONNECTED, 1, &isConnected);
    return !isConnected;
}

bool AudioDevice::IsOpen() {
    return alcGetCurrentContext() != nullptr;
}

// A voice that was left to finish alone is free once its clip has ended.
bool AudioDevice::IsFree(const Voice& voice) {
    if (!voice.clip) return true;
    ALint state = 0;
    if (voice.alone && (!voice.stream || voice.stream->Ended())) alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
    return state == AL_STOPPED;
}

int AudioDevice::Start(const Shared<AudioClip>& clip, double seconds, const Heard& heard) {
    assert(clip && clip->IsReady());
    const auto free = std::ranges::find_if(voices, IsFree);
    if (free == voices.end()) return -1;
    const int number = int(free - voices.begin());
    Free(*free);

    // 1. A long clip is streamed.
    if (clip->IsLong()) {
        free->clip = clip;
        free->stream = std::make_unique<AudioStream>(clip, seconds, free->source);
        AudioDevice::Change(number, heard);  // not the virtual one: a RecordedDevice would record it beside its Start
        free->stream->Feed(heard.loop);
        return number;
    }

    // 2. A short clip is copied to the device when it is first heard.
    if (!clip->DeviceBuffer()) {
        const AudioClip::Samples* samples = clip->Unpacked();
        if (!samples) return -1;
        ALuint buffer = 0;
        alGenBuffers(1, &buffer);
        alBufferData(buffer, samples->channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, samples->values.data(),
                     int(samples->values.size() * sizeof(int16_t)), samples->rate);
        clip->DeviceBuffer(buffer);
    }
    free->clip = clip;
    alSourcei(free->source, AL_BUFFER, int(clip->DeviceBuffer()));
    AudioDevice::Change(number, heard);
    // A loop may start in the middle of a wave, which would click. The device fades it in if it starts at any offset but 0.
    alSourcef(free->source, AL_SEC_OFFSET, float(heard.loop ? std::max(seconds, 0.001) : seconds));
    alSourcePlay(free->source);
    return number;
}

void AudioDevice::Update(double seconds) {
    for (Voice& voice : voices) {
        if (voice.fading > 0 && (voice.fading -= seconds) <= 0) Free(voice);
        if (voice.stream) voice.stream->Feed(voice.loop);
    }
}

void AudioDevice::Change(int number, const Heard& heard) {
    assert(number >= 0 && number < std::ssize(voices));
    Voice& voice = voices[size_t(number)];
    const ALuint source = voice.source;
    voice.loop = heard.loop;
    alSourcef(source, AL_GAIN, heard.gain);
    alSourcef(source, AL_PITCH, Clamp(heard.pitch, 0.01f, 10));
    alSourcei(source, AL_LOOPING, heard.loop && !voice.stream);
    alSource3f(source, AL_POSITION, heard.direction.x, heard.direction.y, -heard.direction.z);  // the device's listener looks along -z
    alSourcef(source, AL_SOURCE_RADIUS, heard.direction == Vec3{} ? 0 : BallRadius(heard.spread));
    if (!filter) return;
    static const auto filterValue = Extension<LPALFILTERF>("alFilterf");
    filterValue(filter, AL_LOWPASS_GAINHF, ShareOfHighs(heard.cutoff));
    alSourcei(source, AL_DIRECT_FILTER, int(filter));  // copies the filter's state
}

// Cutting off a wave clicks, so the voice is muted first. The device takes a few hundredths of a second to fade it out.
void AudioDevice::Stop(int number) {
    assert(number >= 0 && number < std::ssize(voices));
    Voice& voice = voices[size_t(number)];
    alSourcef(voice.source, AL_GAIN, 0);
    voice.fading = 0.1;
}

void AudioDevice::Free(Voice& voice) {
    voice.stream.reset();
    alSourceStop(voice.source);
    alSourcei(voice.source, AL_BUFFER, 0);
    voice.clip = {};
    voice.alone = false;
    voice.fading = 0;
}

void AudioDevice::FinishAlone(int number) {
    assert(number >= 0 && number < std::ssize(voices));
    Voice& voice = voices[size_t(number)];
    alSourcei(voice.source, AL_LOOPING, AL_FALSE);
    voice.loop = false;
    voice.alone = true;
}

// Pauses the whole device. If only its voices fell silent, it would go on mixing, and a phone that plays sound doesn't sleep.
void AudioDevice::Paused(bool paused) {
    const auto change =
        reinterpret_cast<LPALCDEVICEPAUSESOFT>(alcGetProcAddress(device, paused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT"));
    if (change) change(device);
}

void AudioDevice::DeleteBuffer(unsigned buffer) {
    if (buffer && alcGetCurrentContext()) alDeleteBuffers(1, &buffer);
}
