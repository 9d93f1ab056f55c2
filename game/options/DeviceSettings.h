#pragma once

#include <string>

#include "engine/math/Vec.h"
#include "engine/objects/Coroutine.h"
#include "game/world/quality/GraphicsLevel.h"

// The settings that hold for the whole game and in every scene. The pages of the hangar and of the battle change them.
struct DeviceSettings {
    enum class ControlOption { joystick, gyroscope };

    static constexpr float DEFAULT_MUSIC_VOLUME = 0.2f, DEFAULT_SOUND_VOLUME = 0.5f;

    static float SoundVolume();
    static void SoundVolume(float value);  // a change is announced with SoundVolumeChanged
    static float MusicVolume();
    static void MusicVolume(float value);
    static void LoadVolumes();  // as they were stored last: what was only tried out is gone
    static void StoreVolumes();

    static ::GraphicsLevel GraphicsLevel();
    static Task<> ChangeLevelMaterials();  // fits the scenery to the graphics level
    static Task<> SetQuality();            // brings the graphics level into force

    static std::string SerializedTransferableSettings();  // what other players may know: his name, and whether he hides his flag

    // Spare: nothing calls these.
    static const Vec3& InitialAcceleration();  // felt by the device when it is held so that the player flies straight on
};
