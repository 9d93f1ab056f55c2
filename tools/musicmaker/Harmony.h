#pragma once

#include <optional>
#include <string>
#include <vector>

// "Am", "F#7", "Bbmaj7", "D/F#".
struct Chord {
    int root = 0, bass = 0;      // 0 is C, 11 is B
    std::vector<int> intervals;  // semitones above the root

    static Chord Read(const std::string& name);

    // The keys of a token of the score: "c" all notes of the chord, "b" its bass, "1", "3", "5" and so on its steps, with ' an octave
    // higher and with , one lower. They lie as close to `near` as they can, of steps the chord's root does, so that voices move little from
    // chord to chord. None for any other token.
    std::optional<std::vector<int>> Keys(const std::string& token, int near) const;
};

int ReadKey(const std::string& note);  // "C4", "Eb3", "F#5"
