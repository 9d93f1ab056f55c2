#include <exception>
#include <iostream>

#include "tools/musicmaker/Orchestra.h"

// musicmaker LOUDNESS SHARED SOUNDFONT SCORE FILE.ogg: plays a score into a file. LOUDNESS is the table of how loud each kind of sound is,
// and SHARED is the folder of the sections that several pieces have in common.
int main(int count, char** values) {
    if (count != 6) {
        std::cerr << "usage: musicmaker LOUDNESS SHARED SOUNDFONT SCORE FILE.ogg" << std::endl;
        return 2;
    }
    try {
        const Score score = Score::Read(values[4], values[2], ReadLoudnessTable(values[1]));
        constexpr float quality = 0.2f;  // of Ogg Vorbis, whose best is 1
        Perform(score, values[3]).WriteOgg(values[5], quality);
    } catch (const std::exception& error) {
        std::cerr << error.what() << std::endl;
        return 1;
    }
}
