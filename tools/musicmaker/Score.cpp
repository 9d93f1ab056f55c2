#include "tools/musicmaker/Score.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <random>
#include <sstream>

#include "tools/musicmaker/Harmony.h"

namespace {
struct Change {
    double from = 1, to = 1;
    double At(double share) const { return from * std::pow(to / from, share); }
};

struct Line {
    std::string instrument;
    double step = 1;  // beats that a token lasts
    std::vector<std::string> tokens;
    bool taken = false;  // from another section, so the section's own line for this instrument replaces it
};

struct Section {
    std::string name;
    std::vector<std::pair<Chord, double>> chords;  // each with its beats
    std::vector<Line> lines;
    Change loud, speed;
    int lift = 0;  // semitones

    double Beats() const {
        double beats = 0;
        for (const auto& chord : chords) beats += chord.second;
        return beats;
    }
    const Chord& At(double beat) const {
        for (const auto& [chord, beats] : chords)
            if ((beat -= beats) < -0.001) return chord;
        return chords.back().first;
    }
};

// The MIDI key of each.
const std::map<std::string, int> drums = {{"kick", 36},    {"snare", 38},   {"rim", 37},      {"clap", 39},      {"hat", 42},
                                          {"open", 46},    {"pedal", 44},   {"ride", 51},     {"bell", 53},      {"crash", 49},
                                          {"splash", 55},  {"tom1", 50},    {"tom2", 47},     {"tom3", 43},      {"tambourine", 54},
                                          {"cowbell", 56}, {"shaker", 70},  {"conga", 63},    {"conga2", 64},    {"bongo", 60},
                                          {"bongo2", 61},  {"timbale", 65}, {"block", 76},    {"block2", 77},    {"triangle", 81},
                                          {"cabasa", 69},  {"claves", 75},  {"bassdrum", 35}, {"sidestick", 37}, {"sleigh", 83}};

class Reader {
public:
    Reader(const LoudnessTable& table, std::filesystem::path shared) : table(table), shared(std::move(shared)) {}

    void Read(const std::filesystem::path& file) {
        ReadLines(file, [this](const std::string& line) {
            std::istringstream words(line);
            std::string word;
            words >> word;
            line[0] == ' ' ? ReadInSection(word, words) : ReadSetting(word, words);
        });
    }

    Score Write() const;

private:
    void ReadSetting(const std::string& word, std::istream& words) {
        if (word == "tempo") {
            tempo = ReadNumber(words);
        } else if (word == "beats") {
            beats = ReadNumber(words);
        } else if (word == "swing") {
            swing = ReadNumber(words);
        } else if (word == "kind") {
            score.loudness = ReadLoudness(words, table);
        } else if (word == "use") {
            std::string name;
            words >> name;
            isShared = true;
            Read(shared / (name + ".txt"));
            isShared = false;
        } else if (word == "instrument" || word == "drums") {
            ReadInstrument(word == "drums", words);
        } else if (word == "section") {
            BeginSection(words);
        } else if (word == "form") {
            for (std::string name; words >> name;) {
                if (Find(name).chords.empty()) Expected("a section with chords", name);
                form.push_back(name);
            }
        } else {
            Expected("a setting, \"instrument\", \"section\" or \"form\"", word);
        }
    }

    // instrument NAME PRESET OF SEVERAL WORDS volume 0.8 pan -0.3: the preset ends where the first property begins.
    void ReadInstrument(bool isDrums, std::istream& words) {
        static const std::map<std::string, float Instrument::*> numbers = {
            {"volume", &Instrument::volume}, {"pan", &Instrument::pan},     {"room", &Instrument::room},
            {"hold", &Instrument::hold},     {"strum", &Instrument::strum}, {"octave", &Instrument::octave}};
        Instrument instrument;
        instrument.drums = isDrums;
        if (!isDrums) words >> instrument.name;
        for (std::string word; words >> word;) {
            if (numbers.contains(word)) {
                instrument.*numbers.at(word) = ReadNumber(words);
            } else if (word == "near") {
                words >> word;
                instrument.near = ReadKey(word);
            } else if (word == "doubles") {
                words >> instrument.doubles;
            } else {
                instrument.preset += (instrument.preset.empty() ? "" : " ") + word;
            }
        }
        score.instruments.push_back(instrument);
    }

    // section NAME as OTHER: takes everything from the other section. Its own lines replace those for the same instruments.
    void BeginSection(std::istream& words) {
        Section section;
        words >> section.name;
        std::string as, other;
        if (words >> as) {
            if (as != "as" || !(words >> other)) Expected("\"as\" and a section", as);
            const std::string name = section.name;
            section = Find(other);
            section.name = name;
            for (Line& line : section.lines) line.taken = true;
        }
        sections.push_back(section);
    }

    const Section& Find(const std::string& name) const {
        const auto found = std::ranges::find(sections, name, &Section::name);
        if (found == sections.end()) Expected("a section that stands above", name);
        return *found;
    }

    bool Plays(const std::string& name) const {
        return std::ranges::count(score.instruments, name, &Instrument::name) > 0 ||
               (drums.contains(name) && std::ranges::count(score.instruments, true, &Instrument::drums) > 0);
    }

    // "0.6>1" changes from the section's beginning to its end, and a single number stays the same.
    static Change ReadChange(std::istream& words) {
        std::string text;
        words >> text;
        const size_t arrow = text.find('>');
        std::istringstream first(text.substr(0, arrow)), second(arrow == text.npos ? text : text.substr(arrow + 1));
        return {ReadNumber(first), ReadNumber(second)};
    }

    void ReadInSection(const std::string& word, std::istream& words) {
        if (sections.empty()) Expected("a section above an indented line", "");
        Section& section = sections.back();
        std::string name;
        if (word == "chords") {
            section.chords.clear();
            while (words >> name) {
                if (name == "|") continue;
                const size_t colon = name.find(':');
                std::istringstream length(colon == name.npos ? "" : name.substr(colon + 1));
                section.chords.emplace_back(Chord::Read(name.substr(0, colon)), colon == name.npos ? beats : ReadNumber(length));
            }
        } else if (word == "bars") {  // keeps the chords of only so many bars
            double left = ReadNumber(words) * beats;
            for (auto& [chord, length] : section.chords) {
                length = std::clamp(left, 0., length);
                left -= length;
            }
            std::erase_if(section.chords, [](const auto& chord) { return chord.second < 0.001; });
        } else if (word == "loud") {
            section.loud = ReadChange(words);
        } else if (word == "speed") {
            section.speed = ReadChange(words);
        } else if (word == "lift") {
            section.lift = int(ReadNumber(words));
        } else if (word == "with") {
            while (words >> name)
                for (Line line : Find(name).lines) {
                    line.taken = true;
                    section.lines.push_back(line);
                }
        } else if (word == "without") {
            while (words >> name) std::erase_if(section.lines, [&](const Line& line) { return line.instrument == name; });
        } else if (word == "only") {
            std::vector<std::string> names;
            while (words >> name) names.push_back(name);
            std::erase_if(section.lines, [&](const Line& line) { return std::ranges::count(names, line.instrument) == 0; });
        } else {
            ReadNotes(section, word, words);
        }
    }

    void ReadNotes(Section& section, const std::string& instrument, std::istream& words) {
        // A section of the shared files is for all pieces, whatever their instruments.
        if (!isShared && !Plays(instrument)) Expected("an instrument or drum of this piece", instrument);
        Line line;
        line.instrument = instrument;
        line.step = ReadNumber(words);
        double beat = 0;
        for (std::string token; words >> token;) {
            if (token == "|") {
                if (std::abs(std::remainder(beat, beats)) > 0.001) Expected("whole bars before each \"|\"", "beat " + std::to_string(beat));
                continue;
            }
            line.tokens.push_back(token);
            beat += Length(line, token);
        }
        if (beat <= 0 || line.step <= 0) Expected("a length in beats and notes", "");
        std::erase_if(section.lines, [&](const Line& old) { return old.taken && old.instrument == instrument; });
        section.lines.push_back(line);
    }

    static double Length(const Line& line, const std::string& token) {
        const size_t colon = token.find(':');
        if (colon == token.npos) return line.step;
        std::istringstream length(token.substr(colon + 1));
        return ReadNumber(length);
    }

    void Write(const Section& section, const Line& line, size_t player, double start, Score& written) const;
    double Seconds(const Section& section, double beat) const;

    const LoudnessTable& table;
    std::filesystem::path shared;
    bool isShared = false;  // true while it reads a file named by "use"
    float tempo = 100, beats = 4, swing = 0.5f;
    std::vector<Section> sections;
    std::vector<std::string> form;
    Score score;
};

// The time from the section's beginning. The speed changes in equal ratios, as the loudness does.
double Reader::Seconds(const Section& section, double beat) const {
    // Swing: the second half of each beat comes late.
    const double whole = std::floor(beat + 0.001), part = std::max(0., beat - whole);
    beat = whole + (part < 0.5 ? part * 2 * swing : swing + (part - 0.5) * 2 * (1 - swing));

    const double rate = std::log(section.speed.to / section.speed.from) / section.Beats();
    const double counted = std::abs(rate) < 1e-6 ? beat : (1 - std::exp(-rate * beat)) / rate;
    return counted / section.speed.from * 60 / tempo;
}

void Reader::Write(const Section& section, const Line& line, size_t instrument, double start, Score& written) const {
    const double end = section.Beats();
    const Instrument& player = score.instruments[instrument];

    // People are never quite together, but each time the piece is made they differ in the same way.
    std::minstd_rand dice(unsigned(start * 1000) + unsigned(instrument) * 7919 + unsigned(line.tokens.size()));
    std::uniform_real_distribution<double> spread(-1, 1);

    std::vector<size_t> held;  // the notes that "_" prolongs
    double beat = 0;
    for (size_t i = 0; beat < end - 0.001; ++i) {
        std::string token = line.tokens[i % line.tokens.size()];
        const double length = std::min(Length(line, token), end - beat), next = beat + length;
        token = token.substr(0, token.find(':'));
        if (token == "_") {
            for (size_t note : held) written.notes[note].length = start + Seconds(section, next) - written.notes[note].start;
        } else {
            held.clear();
        }

        // How loud: the section's own volume, with accents, and a little more on the first beat of a bar.
        float volume = float(section.loud.At(beat / end) * (1 + 0.04 * spread(dice)));
        if (std::abs(std::remainder(beat, beats)) < 0.001) volume *= 1.06f;
        if (token.ends_with('!')) {
            volume *= 1.2f;
            token.pop_back();
        }
        if (token.ends_with('?')) {
            volume *= 0.7f;
            token.pop_back();
        }

        std::vector<int> keys;
        if (player.drums) {
            if (token != "x" && token != "X" && token != "-" && token != "_") Expected("x, X, - or _ for a drum", token);
            if (token == "x") volume *= 0.65f;
            if (token == "x" || token == "X") keys.push_back(drums.at(line.instrument));
        } else if (token != "-" && token != "_") {
            std::istringstream together(token);
            for (std::string note; std::getline(together, note, '+');) {
                const auto ofChord = section.At(beat).Keys(note, player.near);
                for (int key : ofChord ? *ofChord : std::vector{ReadKey(note) + int(player.octave) * 12})
                    keys.push_back(key + section.lift);
            }
        }
        for (size_t k = 0; k < keys.size(); ++k) {
            held.push_back(written.notes.size());
            const double at = start + Seconds(section, beat) + double(k) * player.strum + 0.005 * (1 + spread(dice));
            written.notes.push_back({instrument, at, start + Seconds(section, next) - at, keys[k], volume});
        }
        beat = next;
    }
}

// Moves an instrument by whole octaves if that brings more of its notes into its range, and then each note that is still outside.
void KeepInRange(Score& score, const std::filesystem::path& ranges) {
    ReadLines(ranges, [&score](const std::string& line) {
        std::istringstream words(line);
        std::vector<std::string> parts(std::istream_iterator<std::string>(words), {});
        if (parts.size() < 3) Expected("an instrument, its lowest and its highest note", line);
        const int highest = ReadKey(parts.back()), lowest = ReadKey(parts[parts.size() - 2]);
        if (highest - lowest < 12) Expected("a range of an octave or more", line);
        std::string preset = parts[0];
        for (size_t i = 1; i + 2 < parts.size(); ++i) preset += " " + parts[i];

        for (size_t i = 0; i < score.instruments.size(); ++i) {
            if (score.instruments[i].drums || score.instruments[i].preset != preset) continue;
            const auto outside = [&](int octaves) {
                return std::ranges::count_if(score.notes, [&](const Score::Note& note) {
                    return note.instrument == i && std::clamp(note.key + octaves * 12, lowest, highest) != note.key + octaves * 12;
                });
            };
            const int octaves = std::ranges::min({0, -1, 1, -2, 2}, {}, outside);
            for (Score::Note& note : score.notes) {
                if (note.instrument != i) continue;
                note.key += octaves * 12;
                while (note.key > highest) note.key -= 12;
                while (note.key < lowest) note.key += 12;
            }
        }
    });
}

Score Reader::Write() const {
    if (form.empty()) Expected("a line \"form\"", "");
    Score written = score;
    for (const std::string& name : form) {
        const Section& section = Find(name);
        for (const Line& line : section.lines)
            for (size_t i = 0; i < score.instruments.size(); ++i) {
                const Instrument& player = score.instruments[i];
                if (player.drums ? drums.contains(line.instrument) : player.name == line.instrument || player.doubles == line.instrument)
                    Write(section, line, i, written.length, written);
            }
        written.length += Seconds(section, section.Beats());
    }
    for (Score::Note& note : written.notes) note.length *= written.instruments[note.instrument].hold;
    KeepInRange(written, shared / "ranges.txt");
    return written;
}
}

Score Score::Read(const std::filesystem::path& file, const std::filesystem::path& shared, const LoudnessTable& table) {
    Reader reader(table, shared);
    reader.Read(file);
    return reader.Write();
}
