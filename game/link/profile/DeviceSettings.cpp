#include "game/link/profile/DeviceSettings.h"

#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/objects/Scenes.h"
#include "game/foundation/events/Dispatcher.h"
#include "game/foundation/tools/DT.h"
#include "game/foundation/tools/Format.h"
#include "game/foundation/tools/HelpTools.h"
#include "game/link/profile/ProfileOperations.h"
#include "game/options/GameData.h"
#include "game/options/Interface.h"
#include "game/world/quality/QualityManager.h"
#include "game/world/sound/MusicBox.h"

namespace {
struct Volumes {
    float music = Preferences::GetFloat("MusicVolume", DeviceSettings::DEFAULT_MUSIC_VOLUME);
    float sound = Preferences::GetFloat("SoundVolume", DeviceSettings::DEFAULT_SOUND_VOLUME);
};
Volumes& Current() {
    static Volumes volumes;  // read when first asked for: by then the preferences are open
    return volumes;
}

GraphicsLevel UsualGraphicsLevel() {
    if (!Device::Handheld()) return GraphicsLevel::highQuality;
    static const int memory = Device::SystemFacts().memoryMB;  // needed in each frame, and slow to find out
    return memory > 2000 ? GraphicsLevel::normalQuality : memory > 700 ? GraphicsLevel::mediumQuality : GraphicsLevel::lowQuality;
}
}

float DeviceSettings::SoundVolume() {
    return Current().sound;
}

void DeviceSettings::SoundVolume(float value) {
    const float old = std::exchange(Current().sound, value);
    if (!HelpTools::Approximately(old, value)) Dispatcher::Send(EventId::SoundVolumeChanged);
}

float DeviceSettings::MusicVolume() {
    return Current().music;
}

void DeviceSettings::MusicVolume(float value) {
    Current().music = value;
    MusicBox::Volume(value);
}

void DeviceSettings::LoadVolumes() {
    const Volumes stored;
    MusicVolume(stored.music);
    SoundVolume(stored.sound);
}

void DeviceSettings::StoreVolumes() {
    Preferences::SetFloat("MusicVolume", MusicVolume());
    Preferences::SetFloat("SoundVolume", SoundVolume());
}

GraphicsLevel DeviceSettings::GraphicsLevel() {
    const int chosen = Preferences::GetInt("GraphicsLevel", static_cast<int>(UsualGraphicsLevel()));
    return static_cast<::GraphicsLevel>(std::clamp(chosen, 0, static_cast<int>(::GraphicsLevel::ultraQuality)));
}

const Vec3& DeviceSettings::InitialAcceleration() {
    return ProfileInfo::initialAcceleration;
}

std::string DeviceSettings::SerializedTransferableSettings() {
    return ProfileInfo::PlayerName() + ", " + TextOf(ProfileInfo::isHideMyFlag);
}

// The parent of all scenery in this scene.
static Ref<SceneObject> FindLevelObject() {
    constexpr const char* LEVEL_OBJECT_PREFIX = "Level";
    std::string name = Scenes::ActiveName();
    if (name.starts_with("scnb_")) name.erase(0, 5);
    // VIP status may have changed since the scene was loaded.
    const bool isPremium = Scenes::ActiveName() == GameData::GetHangarSceneName(/*isVip=*/true);
    name = GameData::IsHangarScene() ? Format("Hangar_{0}_{1}", GameData::CurInterface(), isPremium ? "Premium" : "Standart")
                                     : LEVEL_OBJECT_PREFIX + ("_" + name);
    const auto named = Scenes::Find(name);
    return named ? named : Scenes::Find(LEVEL_OBJECT_PREFIX);
}

Task<> DeviceSettings::ChangeLevelMaterials() {
    static QualityManager::Token running;
    if (running) running->requested = true;  // ends the earlier change, which this one replaces
    running = QualityManager::Token::Make();
    if (const auto level = FindLevelObject())
        co_await QualityManager::ObjectMaterialsChanging(level, running);
    else
        DT::LogWarning("Level wrapper object not found! Skipping materials changing.");
}

Task<> DeviceSettings::SetQuality() {
    co_await ChangeLevelMaterials();
    QualityManager::SetQualityLevel(static_cast<int>(GraphicsLevel()));
    Dispatcher::Send(EventId::QualitySettingsChanged);
}
