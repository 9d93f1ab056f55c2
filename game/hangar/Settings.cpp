#include "game/hangar/Settings.h"

#include "engine/device/Preferences.h"
#include "engine/drawing/QualityLevels.h"
#include "game/foundation/Dispatcher.h"
#include "game/foundation/HelpTools.h"

float Settings::SoundVolume() {
    return Preferences::GetFloat("SoundVolume", DEFAULT_SOUND_VOLUME);
}

void Settings::SoundVolume(float value) {
    const bool changed = !HelpTools::Approximately(value, SoundVolume());
    Preferences::SetFloat("SoundVolume", value);
    if (changed) Dispatcher::Send(EventId::SoundVolumeChanged);
}

float Settings::MusicVolume() {
    return Preferences::GetFloat("MusicVolume", DEFAULT_MUSIC_VOLUME);
}

GraphicsLevel Settings::GraphicsLevel() {
    return ::GraphicsLevel(QualityLevels::Current());
}
