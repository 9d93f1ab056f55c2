#pragma once

#include "tools/soundmaker/Recipe.h"
#include "tools/soundmaker/Sound.h"

// Gives a rendered sound its room, its saturation and the wanted loudness, without clipping.
void Master(Sound& sound, const Recipe& recipe);

// The loudness of the loudest 0.4 seconds, in LUFS: that of what a phone's speaker can play, or 6 less than that of everything,
// whichever is more.
float Loudness(const Sound& sound);
