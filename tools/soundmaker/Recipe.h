#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "tools/soundmaker/Filter.h"
#include "tools/soundmaker/Text.h"

// A slow regular change: "5 0.02" is five times a second, two hundredths up and down.
struct Swing {
    float rate = 0, depth = 0;
};

// One source of sound with its envelope and filters. content/README.md explains the words.
struct Layer {
    enum class Source { Sine, Triangle, Saw, Square, Noise, Motor };
    Source source = Source::Sine;
    float start = 0, length = 0;  // seconds; length 0: as long as the note or the whole sound
    float volume = 1, pan = 0;    // -1 left .. 1 right
    float attack = 0.002f, release = 0.01f;
    float decay = 0;          // seconds until a thousandth is left; 0 holds the volume
    Glide pitch{1, 1};        // hertz, or in a voice a multiple of the note
    Glide lowpass, highpass;  // hertz; 0 lets all pass
    float resonance = 0.7f;   // of both filters; above 1 they ring
    Swing wobble, tremble;    // of the pitch and of the volume
    int cylinders = 4;        // a motor's unevenness repeats after so many firings
    int times = 1;            // repetitions,
    float every = 0;          // so many seconds apart,
    float scatter = 0;        // shifted at random by up to this share of the distance
};

struct Note {
    std::string voice;
    float start = 0, length = 0;  // seconds
    float frequency = 1, volume = 1;
};

struct Recipe {
    float length = 1;
    bool loop = false, stereo = false;
    float loudness = -18;                 // LUFS, see Loudness()
    float drive = 0;                      // 0 clean .. 1 and more: saturated
    float roomLength = 0, roomShare = 0;  // echoes of a room: seconds until they are gone, and how loud
    float quality = 0.4f;                 // of the compression, 0..1

    struct Voice {
        std::string name;
        std::vector<Layer> layers;
    };
    std::vector<Layer> layers;
    std::vector<Voice> voices;
    std::vector<Note> notes;

    static Recipe Read(const std::filesystem::path& file, const LoudnessTable& table);  // throws std::runtime_error with file and line
};
