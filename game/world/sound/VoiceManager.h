#pragma once

#include "game/world/sound/VoiceEventKey.h"

// Lets a recorded voice comment on what happens. There are no recordings yet, so it is silent.
namespace VoiceManager {
void Play(VoiceEventKey eventKey, float volume = 1);
}
