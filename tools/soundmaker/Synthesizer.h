#pragma once

#include "tools/soundmaker/Recipe.h"
#include "tools/soundmaker/Sound.h"

// Renders the layers and notes of a recipe, without room, drive and loudness. The end of a looped sound passes into its
// beginning: what rings on there is heard at the start, and whatever lasts the whole loop does so in whole waves.
Sound Synthesize(const Recipe& recipe);
