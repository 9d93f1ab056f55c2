#pragma once

#include <string>

#include "engine/math/Vec.h"
#include "engine/objects/Coroutine.h"
#include "game/options/GraphicsLevel.h"

// Settings that apply to the whole game, in every scene. Pages of the hangar and of the battle change them.
struct DeviceSettings {
    enum class ControlOption { joystick, gyroscope };

    static constexpr float DEFAULT_MUSIC_VOLUME = 0.2f, DEFAULT_SOUND_VOLUME = 0.5f;

    static float SoundVolume();
    static void SoundVolume(float value);  // a change is announced with SoundVolumeChanged
    static float MusicVolume();
    static void MusicVolume(float value);
    static void LoadVolumes();  // the last stored values, which undoes what was only tried out
    static void StoreVolumes();

    static ::GraphicsLevel GraphicsLevel();
    static Task<> ChangeLevelMaterials();  // fits the scenery to the graphics level
    static Task<> SetQuality();            // applies the graphics level

    static std::string SerializedTransferableSettings();  // what other players may know: the player's name, and whether the flag is hidden

    // Spare: nothing calls these.
    static const Vec3& InitialAcceleration();  // measured while the device is held so that the player flies straight on
};
