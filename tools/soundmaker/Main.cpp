#include <iostream>

#include "tools/soundmaker/Mastering.h"
#include "tools/soundmaker/Synthesizer.h"

// soundmaker RECIPE FILE.ogg: makes a sound from its recipe.
int main(int count, char** values) {
    if (count != 3) return std::cerr << "usage: soundmaker RECIPE FILE.ogg" << std::endl, 2;
    try {
        const Recipe recipe = Recipe::Read(values[1]);
        Sound sound = Synthesize(recipe);
        Master(sound, recipe);
        sound.WriteOgg(values[2], recipe.quality);
    } catch (const std::exception& error) {
        return std::cerr << error.what() << std::endl, 1;
    }
}
