#pragma once

#include "tools/soundmaker/Recipe.h"
#include "tools/soundmaker/Sound.h"

// Gives a rendered sound its room, its saturation and the wanted loudness, without clipping.
void Master(Sound& sound, const Recipe& recipe);

// Of the loudest 0.4 seconds, in LUFS (ITU-R BS.1770), counting only what a phone's speaker can play.
float Loudness(const Sound& sound);
