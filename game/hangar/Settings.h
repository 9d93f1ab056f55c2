#pragma once

#include "game/world/GraphicsLevel.h"

// The settings of this device, which the whole game reads. There is no page to change them yet.
class Settings {
public:
    static constexpr float DEFAULT_MUSIC_VOLUME = 0.2f, DEFAULT_SOUND_VOLUME = 0.5f;

    static float SoundVolume();
    static void SoundVolume(float value);  // a change is announced with SoundVolumeChanged
    static float MusicVolume();
    static ::GraphicsLevel GraphicsLevel();
};
