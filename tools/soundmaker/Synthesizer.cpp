#include "tools/soundmaker/Synthesizer.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <cstdint>

#include "engine/math/Maths.h"
#include "tools/soundmaker/Filter.h"

namespace {
// A number from -1 to 1. It is always the same for the same `n`, but neighbours have nothing in common.
float Random(uint32_t n) {
    n = (n ^ 61) ^ (n >> 16);
    n *= 9;
    n = (n ^ (n >> 4)) * 0x27d4eb2d;
    n ^= n >> 15;
    return float(n) / 2147483648.f - 1;
}

// A firing cylinder thumps and dies away before the next; each is a little weaker or stronger than its neighbours.
float MotorWave(double phase, int cylinders) {
    const int cylinder = int(phase) % cylinders;
    const float p = float(phase - std::floor(phase));
    const float strength = 0.75f + 0.25f * Random(uint32_t(cylinder) * 7 + 3);
    return strength * (std::exp(-4 * p) * std::sin(2 * Pi * p) + 0.5f * std::exp(-7 * p) * std::sin(6 * Pi * p));
}

float Wave(const Layer& layer, double phase, uint32_t sample) {
    const float p = float(phase - std::floor(phase));
    switch (layer.source) {
        case Layer::Source::Sine:
            return std::sin(2 * Pi * p);
        case Layer::Source::Triangle:
            return 1 - 4 * std::abs(p - 0.5f);
        case Layer::Source::Saw:
            return 2 * p - 1;
        case Layer::Source::Square:
            return p < 0.5f ? 0.7f : -0.7f;  // as strong as a sine
        case Layer::Source::Noise:
            return Random(sample);
        case Layer::Source::Motor:
            return MotorWave(phase, layer.cylinders);
    }
    return 0;
}

class Renderer {
public:
    explicit Renderer(const Recipe& recipe) : recipe(recipe), length(size_t(recipe.length * SampleRate)) {
        sound.channels.assign(recipe.stereo ? 2 : 1, std::vector<float>(length));
    }

    void Add(const Layer& layer, const Note& note) {
        for (int i = 0; i < layer.times; ++i) {
            const float start = note.start + layer.start + layer.every * (float(i) + layer.scatter * Random(uint32_t(i)));
            const float seconds = layer.length > 0 ? layer.length : note.length > 0 ? note.length : recipe.length - start;
            // Every note has a length, so only a layer outside the notes can be endless.
            const bool endless = recipe.loop && layer.length == 0 && note.length == 0 && layer.decay == 0;
            Mix(endless ? Endless(layer) : Once(layer, note.frequency, seconds), layer, start, note.volume);
        }
    }

    Sound sound;

private:
    // Where the noise of the current layer begins, so that no two sound alike.
    uint32_t NoiseStart() const { return seed * 7919 * SampleRate; }

    // A layer that sounds once: from its attack until its release, or until it has died away.
    std::vector<float> Once(const Layer& layer, float frequency, float seconds) {
        const float whole = layer.decay > 0 ? std::min(seconds + layer.release, layer.attack + layer.decay) : seconds + layer.release;
        std::vector<float> samples(size_t(whole * SampleRate));
        double phase = 0;
        ++seed;
        for (size_t i = 0; i < samples.size(); ++i) {
            const float time = float(i) / SampleRate, share = std::min(1.f, time / seconds);
            float volume = std::min(1.f, time / std::max(layer.attack, 1e-4f));
            // After the time `decay` a thousandth is left.
            if (layer.decay > 0) volume *= std::pow(0.001f, std::max(0.f, time - layer.attack) / layer.decay);
            volume *= Clamp01((whole - time) / std::max(layer.release, 1e-4f));
            volume *= 1 - layer.tremble.depth * (0.5f + 0.5f * std::sin(2 * Pi * layer.tremble.rate * time));
            samples[i] = volume * Wave(layer, phase, uint32_t(i) + NoiseStart());
            phase +=
                frequency * layer.pitch.At(share) * (1 + layer.wobble.depth * std::sin(2 * Pi * layer.wobble.rate * time)) / SampleRate;
        }
        FilterAll(samples, layer);
        return samples;
    }

    // A layer that lasts the whole loop and repeats exactly, with whole waves, the same noise in each round, and filters that have settled.
    std::vector<float> Endless(const Layer& layer) {
        // The nearest rate at which the loop holds a whole number of waves. A motor repeats only after all its cylinders, so the number
        // must be a multiple of `step`.
        const auto inWholeWaves = [&](float rate, int step) {
            return std::max(1.f, std::round(rate * recipe.length / float(step))) * float(step) / recipe.length;
        };
        const float frequency = inWholeWaves(layer.pitch.from, layer.source == Layer::Source::Motor ? layer.cylinders : 1);
        const float wobble = inWholeWaves(layer.wobble.rate, 1), tremble = inWholeWaves(layer.tremble.rate, 1);
        ++seed;
        std::vector<float> samples(length * 2);
        for (size_t i = 0; i < samples.size(); ++i) {
            const double time = double(i % length) / SampleRate;
            // The wobble is added to the phase as one term, so that the phase is back where it was after each round.
            const double swing = layer.wobble.depth * frequency / (2 * Pi * wobble) * (1 - std::cos(2 * Pi * wobble * time));
            const double volume = 1 - layer.tremble.depth * (0.5 + 0.5 * std::sin(2 * Pi * tremble * time));
            // Some extra whole waves keep the phase above 0, whichever way it swings.
            samples[i] = float(volume) * Wave(layer, frequency * time + swing + layer.cylinders, uint32_t(i % length) + NoiseStart());
        }
        FilterAll(samples, layer);
        return {samples.begin() + static_cast<std::ptrdiff_t>(length), samples.end()};
    }

    static void FilterAll(std::vector<float>& samples, const Layer& layer) {
        if (layer.lowpass.from > 0) FilterSound(samples, FilterKind::Lowpass, layer.lowpass, layer.resonance);
        if (layer.highpass.from > 0) FilterSound(samples, FilterKind::Highpass, layer.highpass, layer.resonance);
    }

    void Mix(const std::vector<float>& samples, const Layer& layer, float start, float volume) {
        const size_t first = size_t(std::max(0.f, start) * SampleRate);
        for (size_t channel = 0; channel < sound.channels.size(); ++channel) {
            const float side = sound.channels.size() == 1 ? 1 : std::sqrt(0.5f + (channel == 0 ? -0.5f : 0.5f) * layer.pan);
            for (size_t i = 0; i < samples.size(); ++i) {
                const size_t at = first + i;
                if (at >= length && !recipe.loop) break;
                sound.channels[channel][at % length] += samples[i] * layer.volume * volume * side;
            }
        }
    }

    const Recipe& recipe;
    size_t length;
    uint32_t seed = 0;  // one more with each layer and note
};
}

Sound Synthesize(const Recipe& recipe) {
    Renderer renderer(recipe);
    for (const Layer& layer : recipe.layers) renderer.Add(layer, {});  // without a note, its pitch is in hertz
    for (const Note& note : recipe.notes)
        for (const Recipe::Voice& voice : recipe.voices)
            if (voice.name == note.voice)
                for (const Layer& layer : voice.layers) renderer.Add(layer, note);
    return std::move(renderer.sound);
}
