#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/Format.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/hangar/settings/Settings.h"
#include "game/hud/panels/BattleSettings.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/world/quality/QualityManager.h"
#include "game/world/sound/MusicBox.h"

// What the whole game reads of the settings, in every scene.
namespace {
struct Volumes {
    float music = Preferences::GetFloat("MusicVolume", Settings::DEFAULT_MUSIC_VOLUME);
    float sound = Preferences::GetFloat("SoundVolume", Settings::DEFAULT_SOUND_VOLUME);
};
Volumes& Current() {
    static Volumes volumes;  // read when first asked for: by then the preferences are open
    return volumes;
}

int UsualGraphicsLevel() {
    if (!Device::Handheld()) return 3;
    const int memory = Device::SystemFacts().memoryMB;
    return memory > 2000 ? 2 : memory > 700 ? 1 : 0;
}
}

float Settings::SoundVolume() {
    return !Instance && BattleSettings::Instance ? BattleSettings::Instance->SoundVolume() : Current().sound;
}

void Settings::SoundVolume(float value) {
    const float old = std::exchange(Current().sound, value);
    if (!HelpTools::Approximately(old, value)) Dispatcher::Send(EventId::SoundVolumeChanged);
}

float Settings::MusicVolume() {
    return Current().music;
}

void Settings::MusicVolume(float value) {
    Current().music = value;
    MusicBox::Volume(value);
}

GraphicsLevel Settings::GraphicsLevel() {
    return static_cast<::GraphicsLevel>(std::clamp(Preferences::GetInt("GraphicsLevel", UsualGraphicsLevel()), 0, 4));
}

const Vec3& Settings::InitialAcceleration() {
    return ProfileInfo::initialAcceleration;
}

std::string Settings::SerializedTransferableSettings() {
    return ProfileInfo::PlayerName() + ", " + TextOf(ProfileInfo::isHideMyFlag);
}

void Settings::SetQuality() {
    QualityManager::SetQualityLevel(static_cast<int>(GraphicsLevel()));
    Dispatcher::Send(EventId::QualitySettingsChanged);
}
