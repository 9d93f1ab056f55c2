#include "engine/sound/AudioClip.h"

#include "engine/content/Assets.h"
#include "engine/content/Resources.h"
#include "engine/device/Log.h"
#include "engine/sound/AudioDevice.h"
#include "engine/sound/OggFile.h"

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
    return clip;
}

AudioClip::~AudioClip() {
    AudioDevice::DeleteBuffer(deviceBuffer);
}

const AudioClip::Samples* AudioClip::Unpacked() {
    if (!samples.values.empty()) return &samples;
    if (ogg.empty()) return nullptr;
    if (!unpacking.Started()) unpacking = BackgroundWork<Samples>([this](auto&) { return OggFile(ogg).Unpack(); });
    if (!unpacking.Done()) return nullptr;
    try {
        samples = unpacking.Take();
    } catch (const std::exception& error) {
        Log::Error("Sound '" + name + "': " + error.what());
    }
    if (samples.values.empty()) ogg.clear();
    return samples.values.empty() ? nullptr : &samples;
}
