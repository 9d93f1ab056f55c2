#include "engine/sound/AudioDevice.h"

#include "engine/math/Maths.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <AL/efx.h>
#include <cassert>

namespace {
// Extensions are looked up by name.
template <class Function>
Function Extension(const char* name) {
    return reinterpret_cast<Function>(alGetProcAddress(name));
}

// What a simple low-pass filter lets through at 10 kHz, in the middle of what it is there to muffle. The device's own
// filter is twice as steep.
float ShareOfHighs(float cutoff) {
    const float ratio = 10000 / std::max(cutoff, 10.f);
    return 1 / std::sqrt(1 + ratio * ratio);
}

// The device takes the size of a sounding ball at distance 1 for the angle that it fills.
float BallRadius(float degrees) {
    return degrees <= 180 ? std::sin(degrees / 2 * Radians) : 1 / (2 - std::min(degrees, 359.f) / 180);
}
}

std::unique_ptr<AudioDevice> AudioDevice::Open(int voices) {
    assert(voices > 0);
    ALCdevice* device = alcOpenDevice(nullptr);
    return device ? std::make_unique<AudioDevice>(device, nullptr, voices) : nullptr;
}

AudioDevice::AudioDevice(ALCdevice* device, const int* attributes, int count)
    : device(device), context(alcCreateContext(device, attributes)), voices(size_t(count)) {
    alcMakeContextCurrent(context);
    alDistanceModel(AL_NONE);  // gain and direction are worked out before they come here
    for (Voice& voice : voices) {
        alGenSources(1, &voice.source);
        alSourcei(voice.source, AL_SOURCE_RELATIVE, AL_TRUE);
    }
    if (!alcIsExtensionPresent(device, "ALC_EXT_EFX")) return;
    Extension<LPALGENFILTERS>("alGenFilters")(1, &filter);
    Extension<LPALFILTERI>("alFilteri")(filter, AL_FILTER_TYPE, AL_FILTER_LOWPASS);
}

AudioDevice::~AudioDevice() {
    for (const Voice& voice : voices) alDeleteSources(1, &voice.source);
    if (filter) Extension<LPALDELETEFILTERS>("alDeleteFilters")(1, &filter);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
}

int AudioDevice::Start(const Shared<AudioClip>& clip, double seconds, const Heard& heard) {
    assert(clip);
    // 1. A free voice, or one that has played to its end.
    size_t free = 0;
    for (; free < voices.size() && voices[free].clip; ++free) {
        ALint state = 0;
        if (voices[free].alone) alGetSourcei(voices[free].source, AL_SOURCE_STATE, &state);
        if (state == AL_STOPPED) break;
    }
    if (free == voices.size()) return -1;

    // 2. The clip, on its way to the device when it is heard for the first time.
    if (!clip->deviceBuffer) {
        const AudioClip::Samples* samples = clip->Unpacked();
        if (!samples) return -1;
        alGenBuffers(1, &clip->deviceBuffer);
        alBufferData(clip->deviceBuffer, samples->channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, samples->values.data(),
                     int(samples->values.size() * sizeof(int16_t)), samples->rate);
        clip->Forget();
    }

    // 3. From the moment that it would have reached by now.
    Stop(int(free));
    Voice& voice = voices[free];
    voice.clip = clip;
    alSourcei(voice.source, AL_BUFFER, int(clip->deviceBuffer));
    Change(int(free), heard);
    alSourcef(voice.source, AL_SEC_OFFSET, float(seconds));
    alSourcePlay(voice.source);
    return int(free);
}

void AudioDevice::Change(int number, const Heard& heard) {
    assert(number >= 0 && number < std::ssize(voices));
    const ALuint source = voices[size_t(number)].source;
    alSourcef(source, AL_GAIN, heard.gain);
    alSourcef(source, AL_PITCH, Clamp(heard.pitch, 0.01f, 10));
    alSourcei(source, AL_LOOPING, heard.loop);
    alSource3f(source, AL_POSITION, heard.direction.x, heard.direction.y, -heard.direction.z);  // it looks along -z
    alSourcef(source, AL_SOURCE_RADIUS, heard.direction == Vec3{} ? 0 : BallRadius(heard.spread));
    if (!filter) return;
    static const auto filterValue = Extension<LPALFILTERF>("alFilterf");
    filterValue(filter, AL_LOWPASS_GAINHF, ShareOfHighs(heard.cutoff));
    alSourcei(source, AL_DIRECT_FILTER, int(filter));  // copies the filter's state
}

void AudioDevice::Stop(int number) {
    assert(number >= 0 && number < std::ssize(voices));
    Voice& voice = voices[size_t(number)];
    alSourceStop(voice.source);
    alSourcei(voice.source, AL_BUFFER, 0);
    voice.clip = {};
    voice.alone = false;
}

void AudioDevice::FinishAlone(int number) {
    assert(number >= 0 && number < std::ssize(voices));
    alSourcei(voices[size_t(number)].source, AL_LOOPING, AL_FALSE);
    voices[size_t(number)].alone = true;
}

void AudioDevice::Paused(bool paused) {
    for (const Voice& voice : voices) {
        ALint state = 0;
        alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
        if (paused && state == AL_PLAYING) alSourcePause(voice.source);
        if (!paused && state == AL_PAUSED) alSourcePlay(voice.source);
    }
}

void AudioDevice::DeleteBuffer(unsigned buffer) {
    if (buffer && alcGetCurrentContext()) alDeleteBuffers(1, &buffer);
}
