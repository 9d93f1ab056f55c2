#pragma once

#include "tools/soundmaker/Recipe.h"
#include "tools/soundmaker/Sound.h"

// Renders the layers and notes of a recipe, without room, drive and loudness. The end of a looped sound passes into its beginning: what
// rings on after the end is heard at the start, and a layer that lasts the whole loop has whole waves.
Sound Synthesize(const Recipe& recipe);
