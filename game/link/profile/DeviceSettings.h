#pragma once

#include <string>

#include "engine/math/Vec.h"
#include "game/options/GraphicsLevel.h"

// Settings that apply to the whole game, in every scene. Pages of the hangar and of the battle change them. MusicBox.h has the volume of
// the music, and QualityManager.h what applies the graphics level.
namespace DeviceSettings {
enum class ControlOption { joystick, gyroscope };

inline constexpr float DEFAULT_MUSIC_VOLUME = 0.2f, DEFAULT_SOUND_VOLUME = 0.5f;

struct Volumes {
    float music, sound;
};
Volumes StoredVolumes();
Volumes& CurrentVolumes();  // as heard now; on a settings page, the player may only be trying them out

float SoundVolume();
void SoundVolume(float value);  // a change is announced with SoundVolumeChanged
void StoreVolumes();

::GraphicsLevel GraphicsLevel();

std::string SerializedTransferableSettings();  // what other players may know: the player's name, and whether the flag is hidden

// Spare: nothing calls these.
const Vec3& InitialAcceleration();  // measured while the device is held so that the player flies straight on
}
