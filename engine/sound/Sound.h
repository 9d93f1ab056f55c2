#pragma once

#include "engine/objects/Shared.h"
#include "engine/objects/Tracked.h"

#include <memory>

class AudioClip;
class AudioDevice;
class AudioSource;

// Everything that can be heard. Of too many sounds the loudest are heard; the others go on in silence.
namespace Sound {
inline constexpr int heardAtOnce = 32;
inline constexpr int devicesVoices = 2 * heardAtOnce;  // more, for sounds that the device still plays to their end, or fades

// Without `audible`, or where there is no sound device, everything plays in silence.
void Open(bool audible);
void Open(std::unique_ptr<AudioDevice> device);
void Close();

void Update(double seconds);  // once a frame, after the late hooks: moves every sound on by this time
void Paused(bool paused);     // what begins in a pause is heard after it only if it loops

// While this clip plays, all others are softer, so that it is understood.
void BringForward(Shared<AudioClip> clip);

// For AudioSource.
void Join(Ref<AudioSource> source);
void StopVoice(int voice);
}
