#pragma once

#include <optional>
#include <string>
#include <vector>

// "Am", "F#7", "Bbmaj7", "D/F#".
struct Chord {
    int root = 0, bass = 0;      // 0 is C, 11 is B
    std::vector<int> intervals;  // semitones above the root

    static Chord Read(const std::string& name);

    // The keys for a token of the score: "c" is all notes of the chord, "b" its bass, and "1", "3", "5" and so on are its steps, with ' an
    // octave higher and with , an octave lower. They lie as close to `near` as they can (for steps, the chord's root does), so that voices
    // move little from chord to chord. Any other token gives none.
    std::optional<std::vector<int>> Keys(const std::string& token, int near) const;
};

int ReadKey(const std::string& note);  // "C4", "Eb3", "F#5"
