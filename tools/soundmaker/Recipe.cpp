/*
 * Turns the text of a recipe into a Recipe, line by line. The first word of a line decides what it
 * is: a source of sound adds a layer, to the latest voice if the line is indented, and other words
 * set a value or add notes. A play line becomes notes in seconds at once, with the tempo and
 * length known by then, so these and the voice must stand above it. Mistakes end in Expected,
 * whose exception gets its file and line from ReadLines.
 */
#include "tools/soundmaker/Recipe.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <map>
#include <sstream>

namespace {
// "800>200" glides from 800 to 200, and a plain "440" is both ends, so it stays there. The glide
// must be one word: in "800> 200" the second number would be empty, which ReadNumber refuses.
Glide ReadGlide(std::istream& words) {
    std::string word;
    words >> word;
    const size_t arrow = word.find('>');
    std::istringstream first(word.substr(0, arrow)), second(arrow == word.npos ? word : word.substr(arrow + 1));
    return {ReadNumber(first), ReadNumber(second)};
}

const std::map<std::string, Layer::Source> sources = {{"sine", Layer::Source::Sine},   {"triangle", Layer::Source::Triangle},
                                                      {"saw", Layer::Source::Saw},     {"square", Layer::Source::Square},
                                                      {"noise", Layer::Source::Noise}, {"motor", Layer::Source::Motor}};

// Reads pairs of a name and its value until the line ends, in whatever order they come. The tables
// map each name to a member of Layer, so a new property needs an entry in the table of its type.
// What the line doesn't name keeps its default, and a name given twice takes the later value.
Layer ReadLayer(Layer::Source source, std::istream& words) {
    static const std::map<std::string, float Layer::*> numbers = {
        {"start", &Layer::start},   {"length", &Layer::length},  {"volume", &Layer::volume},   {"pan", &Layer::pan},
        {"attack", &Layer::attack}, {"decay", &Layer::decay},    {"release", &Layer::release}, {"resonance", &Layer::resonance},
        {"every", &Layer::every},   {"scatter", &Layer::scatter}};
    static const std::map<std::string, Glide Layer::*> glides = {
        {"pitch", &Layer::pitch}, {"lowpass", &Layer::lowpass}, {"highpass", &Layer::highpass}};
    static const std::map<std::string, Swing Layer::*> swings = {{"wobble", &Layer::wobble}, {"tremble", &Layer::tremble}};
    static const std::map<std::string, int Layer::*> counts = {{"cylinders", &Layer::cylinders}, {"times", &Layer::times}};

    Layer layer;
    layer.source = source;
    for (std::string word; words >> word;) {
        if (numbers.contains(word)) {
            layer.*numbers.at(word) = ReadNumber(words);
        } else if (glides.contains(word)) {
            layer.*glides.at(word) = ReadGlide(words);
        } else if (swings.contains(word)) {
            const float rate = ReadNumber(words);
            layer.*swings.at(word) = {rate, ReadNumber(words)};
        } else if (counts.contains(word)) {
            // Fractions are cut off, and the least is 1: 2.9 becomes 2, and 0 becomes 1. MotorWave
            // takes a remainder by the number of cylinders, so it must not be 0.
            layer.*counts.at(word) = std::max(1, int(ReadNumber(words)));
        } else {
            Expected("a property of a layer", word);
        }
    }
    return layer;
}

// "C4", "Eb3", "F#5" in equal temperament with A4 = 440 Hz.
float NoteFrequency(const std::string& note) {
    static const std::string letters = "C D EF G A B";  // each at its semitone
    const size_t semitone = note.empty() ? letters.npos : letters.find(note[0]);
    size_t at = 1;
    // The blanks in `letters` stand for the black keys, so a blank would be found there and has to
    // be refused by itself.
    if (semitone == letters.npos || note[0] == ' ') Expected("a note like C4, Eb3 or F#5", note);
    int steps = int(semitone) - 9;  // above A
    if (at < note.size() && (note[at] == '#' || note[at] == 'b')) steps += note[at++] == '#' ? 1 : -1;
    // Exactly one digit must be left. "C" and "C10" both fail on the length, before the digit is
    // looked at.
    if (at + 1 != note.size() || !std::isdigit(note[at])) Expected("a note like C4, Eb3 or F#5", note);
    // "Eb3": E is at 4, so 5 below A, and the flat makes it 6; octave 3 is one below 4. That gives
    // 440 * 2^(-0.5 - 1), about 155.6 Hz.
    return 440 * std::pow(2.f, float(steps) / 12 + float(note[at] - '4'));
}

// play VOICE BEATS TOKEN...: each token lasts so many beats, and the line repeats until the sound ends, or until the beat after "until".
void ReadNotes(Recipe& recipe, float beat, std::istream& words) {
    std::string voice, word;
    words >> voice;
    if (std::ranges::none_of(recipe.voices, [&](const auto& known) { return known.name == voice; }))
        Expected("a voice defined above", voice);
    // The tempo is applied here, so a later tempo line doesn't move these notes.
    const float step = ReadNumber(words) * beat;
    float start = 0, end = recipe.length;
    std::vector<std::string> tokens;
    while (words >> word) {
        if (word == "from")
            start = ReadNumber(words) * beat;
        else if (word == "until")
            end = ReadNumber(words) * beat;
        else if (word != "|")  // a bar line, which only helps the reader
            tokens.push_back(word);
    }
    // Without tokens the remainder below would divide by zero, and with a step of 0 or less the
    // time would never reach the end.
    if (tokens.empty() || step <= 0) Expected("a length in beats and notes", "");

    std::vector<size_t> held;  // the notes that "_" prolongs
    float time = start;
    for (size_t i = 0; time < end - step / 2; ++i, time += step) {  // half a step: rounding must not add a note
        const std::string& token = tokens[i % tokens.size()];
        if (token == "_") {
            // "C4+E4 _ _" makes two notes of three steps each. After a rest nothing is held, so
            // "_" is then silent too. When the line starts over with "_", it prolongs the last
            // notes of the round before.
            for (size_t note : held) recipe.notes[note].length += step;
            continue;
        }
        held.clear();
        std::istringstream chord(token);  // "C4+E4"; "-" is a rest, "X" a beat of a drum and "x" a soft one
        for (std::string note; token != "-" && std::getline(chord, note, '+');) {
            // An index, not a pointer, because the growing vector may move its notes.
            held.push_back(recipe.notes.size());
            // A drum gets the frequency 1, so the pitches in its voice, otherwise multiples of the
            // note, are in hertz.
            const bool drum = note == "x" || note == "X";
            recipe.notes.push_back({voice, time, step, drum ? 1 : NoteFrequency(note), note == "x" ? 0.6f : 1});
        }
    }
}

void ReadLine(Recipe& recipe, float& beat, const LoudnessTable& table, const std::string& line) {
    static const std::map<std::string, float Recipe::*> numbers = {
        {"length", &Recipe::length}, {"drive", &Recipe::drive}, {"quality", &Recipe::quality}};

    std::istringstream words(line);
    std::string word;
    words >> word;
    if (const auto source = sources.find(word); source != sources.end()) {
        // Only a space counts as indentation here.
        const bool partOfVoice = line[0] == ' ';
        if (partOfVoice && recipe.voices.empty()) Expected("a voice above an indented line", "");
        (partOfVoice ? recipe.voices.back().layers : recipe.layers).push_back(ReadLayer(source->second, words));
    } else if (numbers.contains(word)) {
        recipe.*numbers.at(word) = ReadNumber(words);
    } else if (word == "kind") {
        recipe.loudness = ReadLoudness(words, table);  // "shot": as loud as the table says for shots
    } else if (word == "voice") {
        words >> word;
        // The voice starts without layers; the indented lines that follow fill it.
        recipe.voices.push_back({word, {}});
    } else if (word == "play") {
        ReadNotes(recipe, beat, words);
    } else if (word == "tempo") {
        // A tempo of 120 makes a beat of 0.5 seconds.
        beat = 60 / ReadNumber(words);
    } else if (word == "room") {
        recipe.roomLength = ReadNumber(words);
        recipe.roomShare = ReadNumber(words);
    } else if (word == "loop") {
        recipe.loop = true;
    } else if (word == "stereo") {
        recipe.stereo = true;
    } else {
        Expected("a setting, a source of sound, \"voice\" or \"play\"", word);
    }
}
}

Recipe Recipe::Read(const std::filesystem::path& file, const LoudnessTable& table) {
    Recipe recipe;
    float beat = 0.5f;  // seconds, until a line sets the tempo
    ReadLines(file, [&](const std::string& line) { ReadLine(recipe, beat, table, line); });
    return recipe;
}
