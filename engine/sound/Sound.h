#pragma once

#include "engine/objects/Shared.h"
#include "engine/objects/Tracked.h"

#include <memory>

class AudioClip;
class AudioDevice;
class AudioSource;

// Plays everything that can be heard. When too much plays at once, only the loudest sounds are heard; the others go on in silence.
namespace Sound {
inline constexpr int heardAtOnce = 32;
inline constexpr int devicesVoices = 2 * heardAtOnce;  // the rest are for sounds that finish alone or fade out

// Everything plays in silence if `audible` is false or there is no sound device.
void Open(bool audible);
void Open(std::unique_ptr<AudioDevice> device);
void Close();

void Update(double seconds);  // once a frame, after the late hooks: advances every sound
void Paused(bool paused);     // a sound that begins during the pause is heard after it only if it loops

// While this clip plays, all others are softer, so that it can be understood.
void BringForward(Shared<AudioClip> clip);

// For AudioSource.
void Join(Ref<AudioSource> source);
void StopVoice(int voice);
}
