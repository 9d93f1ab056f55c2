#include <exception>
#include <iostream>

#include "tools/soundmaker/Mastering.h"
#include "tools/soundmaker/Synthesizer.h"

// soundmaker LOUDNESS RECIPE FILE.ogg: makes a sound from its recipe. The table LOUDNESS says how loud each kind of sound is.
int main(int count, char** values) {
    if (count != 4) {
        std::cerr << "usage: soundmaker LOUDNESS RECIPE FILE.ogg" << std::endl;
        return 2;
    }
    try {
        const Recipe recipe = Recipe::Read(values[2], ReadLoudnessTable(values[1]));
        Sound sound = Synthesize(recipe);
        Master(sound, recipe);
        sound.WriteOgg(values[3], recipe.quality);
    } catch (const std::exception& error) {
        std::cerr << error.what() << std::endl;
        return 1;
    }
}
