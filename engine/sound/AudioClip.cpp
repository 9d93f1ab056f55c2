#include "engine/sound/AudioClip.h"

#include "engine/content/Assets.h"
#include "engine/content/Resources.h"
#include "engine/device/Log.h"
#include "engine/objects/Coroutine.h"
#include "engine/sound/AudioDevice.h"
#include "engine/sound/OggFile.h"

#include <semaphore>

Shared<AudioClip> AudioClip::Load(const std::string& name) {
    static AssetCache<AudioClip> clips;
    return clips.Get(name, [&] {
        try {
            if (name.find(':') != std::string::npos) {
                auto found = Assets::Read(name, "ogg");
                return found ? FromOgg(std::move(found->bytes), name).Pointer() : nullptr;
            }
            if (auto bytes = Resources::Read("Sounds/" + name, "ogg")) return FromOgg(std::move(*bytes), name).Pointer();
            Log::Error("There is no sound '" + name + "'");
        } catch (const std::exception& error) {
            Log::Error("Sound '" + name + "': " + error.what());
        }
        const std::shared_ptr<AudioClip> silent(new AudioClip);
        silent->name = name;
        return silent;
    });
}

Shared<AudioClip> AudioClip::FromOgg(std::string bytes, std::string name) {
    const std::shared_ptr<AudioClip> clip(new AudioClip);
    clip->name = std::move(name);
    clip->ogg = std::move(bytes);
    try {
        clip->length = float(OggFile(clip->ogg).Seconds());
    } catch (const std::exception& error) {
        Log::Error("Sound '" + clip->name + "': " + error.what());
        clip->ogg.clear();
    }
    if (AudioDevice::IsOpen() && !clip->ogg.empty() && !clip->IsLong()) clip->BeginUnpacking();
    return clip;
}

// A scene loads dozens of clips at once. Only two are unpacked at a time, so that a weak device has cores left for the game.
void AudioClip::BeginUnpacking() {
    unpacking = BackgroundWork<Samples>([this](auto&) {
        static std::counting_semaphore<2> turns(2);
        turns.acquire();
        const Finally next{[] { turns.release(); }};
        return unwanted ? Samples{} : OggFile(ogg).Unpack();
    });
}

AudioClip::~AudioClip() {
    unwanted = true;
    AudioDevice::DeleteBuffer(DeviceBuffer());
}

unsigned AudioClip::DeviceBuffer() const {
    return device == AudioDevice::Opened() ? deviceBuffer : 0;
}

void AudioClip::DeviceBuffer(unsigned buffer) {
    deviceBuffer = buffer;
    device = AudioDevice::Opened();
    samples = {};
}

const AudioClip::Samples* AudioClip::Unpacked() {
    if (!samples.values.empty()) return &samples;
    if (ogg.empty()) return nullptr;
    if (!unpacking.Started()) BeginUnpacking();
    if (!unpacking.Done()) return nullptr;
    try {
        samples = unpacking.Take();
    } catch (const std::exception& error) {
        Log::Error("Sound '" + name + "': " + error.what());
    }
    unpacking = {};                           // lets a later device have it unpacked again
    if (samples.values.empty()) ogg.clear();  // it is damaged, so IsReady() no longer waits for it
    return samples.values.empty() ? nullptr : &samples;
}
