#pragma once

#include "engine/math/Pose.h"

// Everything that can be heard, mixed for one listener. Of too many sounds the loudest there are heard.
namespace Sound {
inline constexpr int audibleAtOnce = 32;

// Without `audible`, or when the device can't play, all goes on in silence.
void Open(bool audible);
void Close();

void Listener(const Pose& pose);
void Paused(bool paused);
void Update(double seconds);  // by the host program, with the frame's time
}
