#include "tools/soundmaker/Mastering.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <functional>
#include <numeric>

#include "engine/math/Maths.h"
#include "tools/soundmaker/Filter.h"
#include "tools/soundmaker/Loudness.h"

namespace {
using Samples = std::vector<float>;

constexpr float phoneSpeakerLimit = 280;  // hertz; a phone hardly plays anything lower

// Effects that ring on must already ring when a loop begins. So they process several rounds, of which only the last is kept.
void RunThroughLoop(Samples& samples, const Recipe& recipe, float ringing, const std::function<void(Samples&)>& effect) {
    if (!recipe.loop) return effect(samples);
    const size_t length = samples.size(), rounds = 1 + size_t(std::ceil(ringing / recipe.length));
    Samples several(length * rounds);
    for (size_t i = 0; i < several.size(); ++i) several[i] = samples[i % length];
    effect(several);
    samples.assign(several.end() - static_cast<std::ptrdiff_t>(length), several.end());
}

// The classic artificial room: four comb filters make echoes of echoes, and two all-pass filters blur them. Their delays, in samples, are
// uneven, so that echoes seldom fall together, and longer on the second side, which makes the room wide.
void AddRoom(Samples& samples, float seconds, float share, int side) {
    Samples wet(samples.size());
    for (int delay : {1687, 1931, 2053, 2251}) {
        delay += side * 37;
        const float feedback = std::pow(0.001f, float(delay) / (seconds * SampleRate));
        auto line = Samples(size_t(delay));
        float dull = 0;  // walls absorb high tones first
        for (size_t i = 0; i < samples.size(); ++i) {
            float& echo = line[i % line.size()];
            wet[i] += echo * 0.25f;
            dull = Lerp(echo, dull, 0.35f);
            echo = samples[i] + dull * feedback;
        }
    }
    for (int delay : {347, 113}) {
        Samples line(size_t(delay + side * 11));
        for (size_t i = 0; i < wet.size(); ++i) {
            float& old = line[i % line.size()];
            const float out = old - 0.6f * wet[i];
            old = wet[i] + 0.6f * out;
            wet[i] = out;
        }
    }
    for (size_t i = 0; i < samples.size(); ++i) samples[i] += wet[i] * share;
}

float Peak(const Sound& sound) {
    float peak = 1e-6f;
    for (const Samples& channel : sound.channels)
        for (float sample : channel) peak = std::max(peak, std::abs(sample));
    return peak;
}

void Scale(Sound& sound, float factor) {
    for (Samples& channel : sound.channels)
        for (float& sample : channel) sample *= factor;
}

// Leaves quiet samples alone and compresses loud ones, so that none exceeds 0.8. In an Ogg file, a sharp peak is up to a fifth higher.
float BendPeak(float sample) {
    constexpr float knee = 0.6f, room = 0.2f;
    const float size = std::abs(sample);
    return size <= knee ? sample : std::copysign(knee + room * std::tanh((size - knee) / room), sample);
}
}

float Loudness(const Sound& sound) {
    // Tones that a phone's speaker can't play don't make a sound louder there, but they must not boom on headphones.
    constexpr float mostInTheLows = 6;
    Sound heard = sound;
    for (Samples& channel : heard.channels) FilterSound(channel, FilterKind::Highpass, {phoneSpeakerLimit, phoneSpeakerLimit}, 0.7f);
    return float(std::max(Loudest(LoudnessCurve(heard.channels)), Loudest(LoudnessCurve(sound.channels)) - mostInTheLows));
}

void Master(Sound& sound, const Recipe& recipe) {
    // 1. The room.
    if (recipe.roomShare > 0)
        for (size_t side = 0; side < sound.channels.size(); ++side)
            RunThroughLoop(sound.channels[side], recipe, recipe.roomLength,
                           [&](Samples& all) { AddRoom(all, recipe.roomLength, recipe.roomShare, int(side)); });

    // 2. Saturation makes a shot fuller, because it lifts quiet parts towards the peak. Tones below 25 Hz go: nobody hears them, and they
    // push the speaker's membrane aside.
    Scale(sound, 1 / Peak(sound));
    for (Samples& channel : sound.channels) {
        if (recipe.drive > 0)
            for (float& sample : channel) sample = std::tanh(sample * (1 + 5 * recipe.drive));
        RunThroughLoop(channel, recipe, 0.5f, [](Samples& all) { FilterSound(all, FilterKind::Highpass, {25, 25}, 0.7f); });
    }

    // 3. Compressing the peaks takes some loudness away, so it takes a few steps to reach the right one.
    const Sound clean = sound;
    float gain = 1;
    for (int i = 0; i < 6; ++i) {
        gain *= std::pow(10.f, (recipe.loudness - Loudness(sound)) / 20);
        sound = clean;
        Scale(sound, gain);
        for (Samples& channel : sound.channels) std::ranges::transform(channel, channel.begin(), BendPeak);
    }

    // 4. If the peaks were compressed more on one side, a loop would push the membrane aside for as long as it plays.
    if (recipe.loop)
        for (Samples& channel : sound.channels) {
            const float middle = std::accumulate(channel.begin(), channel.end(), 0.f) / float(channel.size());
            for (float& sample : channel) sample -= middle;
        }

    // 5. A sound that is cut off ends with a click unless it fades.
    constexpr size_t fade = SampleRate / 100;
    if (!recipe.loop)
        for (Samples& channel : sound.channels)
            for (size_t i = 0; i < std::min(fade, channel.size()); ++i) channel[channel.size() - 1 - i] *= float(i) / fade;
}
