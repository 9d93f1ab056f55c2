#include "tools/musicmaker/Harmony.h"

#include <algorithm>
#include <cctype>
#include <map>

#include "tools/soundmaker/Text.h"

namespace {
// Reads a letter with an optional # or b as 0..11, and moves `at` behind it.
int ReadPitch(const std::string& text, size_t& at, const char* what) {
    static const std::string letters = "C D EF G A B";
    const size_t found = at < text.size() && text[at] != ' ' ? letters.find(text[at]) : letters.npos;
    if (found == letters.npos) Expected(what, text);
    int pitch = int(found);
    ++at;
    if (at < text.size() && (text[at] == '#' || text[at] == 'b')) pitch += text[at++] == '#' ? 1 : -1;
    return (pitch + 12) % 12;
}

// The key of this pitch that lies within half an octave of `near`.
int Nearest(int pitch, int near) {
    const int below = near - 6;
    return below + ((pitch - below) % 12 + 12) % 12;
}
}

int ReadKey(const std::string& note) {
    constexpr const char* what = "a note like C4, Eb3 or F#5, or a step of the chord";
    size_t at = 0;
    const int pitch = ReadPitch(note, at, what);
    if (at + 1 != note.size() || !std::isdigit(note[at])) Expected(what, note);
    // Octaves begin at C, by the letter: Cb4 is the key below C4, and B#3 is C4 itself.
    const int octave = note[at] - '0' + (note[0] == 'C' && pitch == 11 ? -1 : note[0] == 'B' && pitch == 0 ? 1 : 0);
    return 12 * (octave + 1) + pitch;
}

Chord Chord::Read(const std::string& name) {
    static const std::map<std::string, std::vector<int>> qualities = {{"", {0, 4, 7}},
                                                                      {"m", {0, 3, 7}},
                                                                      {"5", {0, 7}},
                                                                      {"7", {0, 4, 7, 10}},
                                                                      {"maj7", {0, 4, 7, 11}},
                                                                      {"m7", {0, 3, 7, 10}},
                                                                      {"6", {0, 4, 7, 9}},
                                                                      {"m6", {0, 3, 7, 9}},
                                                                      {"9", {0, 4, 7, 10, 14}},
                                                                      {"m9", {0, 3, 7, 10, 14}},
                                                                      {"sus4", {0, 5, 7}},
                                                                      {"sus2", {0, 2, 7}},
                                                                      {"add9", {0, 4, 7, 14}},
                                                                      {"madd9", {0, 3, 7, 14}},
                                                                      {"dim", {0, 3, 6}},
                                                                      {"dim7", {0, 3, 6, 9}},
                                                                      {"aug", {0, 4, 8}},
                                                                      {"7sus4", {0, 5, 7, 10}},
                                                                      {"maj9", {0, 4, 7, 11, 14}}};
    constexpr const char* what = "a chord like Am, F#7 or D/F#";
    Chord chord;
    size_t at = 0;
    chord.root = chord.bass = ReadPitch(name, at, what);
    const size_t slash = std::min(name.find('/'), name.size());
    const auto quality = qualities.find(name.substr(at, slash - at));
    if (quality == qualities.end()) Expected(what, name);
    chord.intervals = quality->second;
    if (slash < name.size()) chord.bass = ReadPitch(name, at = slash + 1, what);
    return chord;
}

std::optional<std::vector<int>> Chord::Keys(const std::string& token, int near) const {
    if (token == "c") {
        std::vector<int> keys;
        for (int interval : intervals) keys.push_back(Nearest((root + interval) % 12, near));
        std::ranges::sort(keys);
        return keys;
    }

    // 1. How many octaves away.
    size_t end = token.size();
    int octaves = 0;
    for (; end > 0 && (token[end - 1] == '\'' || token[end - 1] == ','); --end) octaves += token[end - 1] == ',' ? -1 : 1;
    const std::string step = token.substr(0, end);
    if (step == "b") return {{Nearest(bass, near) + 12 * octaves}};
    if (step.empty() || step.find_first_not_of("0123456789") != step.npos) return {};

    // 2. Thirds, fifths and sevenths are the chord's own; the steps between them are those of a major scale.
    //    A chord without a third plays its fifth there, one without a seventh its sixth, or the octave if it has none either.
    const int number = std::stoi(step) - 1;
    if (number < 0) Expected("a step from 1 on", token);
    static constexpr int major[] = {0, 2, 4, 5, 7, 9, 11};
    int interval = major[number % 7];
    if (number % 7 == 2) interval = intervals.size() > 2 ? intervals[1] : 7;
    if (number % 7 == 4) interval = intervals.size() > 2 ? intervals[2] : 7;
    if (number % 7 == 6) interval = intervals.size() > 3 && intervals[3] < 12 ? intervals[3] : 12;
    return {{Nearest(root, near) + interval + 12 * (number / 7 + octaves)}};
}
