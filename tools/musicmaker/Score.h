#pragma once

#include "tools/soundmaker/Text.h"

#include <string>
#include <vector>

// An instrument of a piece: a preset of the soundfont. content/music/README.md explains the words of a score.
struct Instrument {
    std::string name, preset;
    bool drums = false;
    float volume = 0.8f, pan = 0, room = 0.35f;  // 0..1, -1 left .. 1 right, share that goes into the hall
    float hold = 0.95f;                          // how much of its time a note sounds
    float strum = 0;                             // seconds between the notes of a chord
    int near = 60;                               // the key around which it finds the notes of a chord
    float octave = 0;                            // how many octaves off it plays notes that are written out
    std::string doubles;                         // another instrument, whose lines it plays too
};

// A piece as it is to be played, written out from its sections.
struct Score {
    struct Note {
        size_t instrument = 0;
        double start = 0, length = 0;  // seconds
        int key = 60;                  // as MIDI counts them: 60 is C4
        float volume = 1;
    };

    std::vector<Instrument> instruments;
    std::vector<Note> notes;
    double length = 0;     // seconds until the last bar is over; what rings on comes after it
    float loudness = -14;  // LUFS

    // `shared` is the folder of the files that a line "use NAME" reads, and of ranges.txt, which says how low and how high
    // each instrument plays. `table` says how loud a piece of its kind is.
    static Score Read(const std::filesystem::path& file, const std::filesystem::path& shared, const LoudnessTable& table);
};
