#include "game/link/profile/DeviceSettings.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/link/profile/ProfileOperations.h"

namespace DeviceSettings {
static ::GraphicsLevel UsualGraphicsLevel() {
    if (!Device::Handheld()) return ::GraphicsLevel::highQuality;
    static const int memory = Device::SystemFacts().memoryMB;  // needed in each frame, and slow to find out
    return memory > 2000 ? ::GraphicsLevel::normalQuality : memory > 700 ? ::GraphicsLevel::mediumQuality : ::GraphicsLevel::lowQuality;
}

Volumes StoredVolumes() {
    return {Preferences::GetFloat("MusicVolume", DEFAULT_MUSIC_VOLUME), Preferences::GetFloat("SoundVolume", DEFAULT_SOUND_VOLUME)};
}

Volumes& CurrentVolumes() {
    static Volumes volumes = StoredVolumes();  // read when first asked for: by then the preferences are open
    return volumes;
}

float SoundVolume() {
    return CurrentVolumes().sound;
}

void SoundVolume(float value) {
    const float old = std::exchange(CurrentVolumes().sound, value);
    if (!HelpTools::Approximately(old, value)) Dispatcher::Send(EventId::SoundVolumeChanged);
}

void StoreVolumes() {
    Preferences::SetFloat("MusicVolume", CurrentVolumes().music);
    Preferences::SetFloat("SoundVolume", CurrentVolumes().sound);
}

::GraphicsLevel GraphicsLevel() {
    const int chosen = Preferences::GetInt("GraphicsLevel", int(UsualGraphicsLevel()));
    return static_cast<::GraphicsLevel>(std::clamp(chosen, 0, int(::GraphicsLevel::ultraQuality)));
}

const Vec3& InitialAcceleration() {
    return ProfileInfo::initialAcceleration;
}

std::string SerializedTransferableSettings() {
    return ProfileInfo::PlayerName() + ", " + TextOf(ProfileInfo::isHideMyFlag);
}
}
