#include "tools/musicmaker/Orchestra.h"

#include <fluidsynth.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <stdexcept>
#include <tuple>

#include "tools/soundmaker/Filter.h"
#include "tools/soundmaker/Loudness.h"

namespace {
using Samples = std::vector<float>;

constexpr double ringing = 3.5;  // seconds after the last bar

struct Event {
    double time = 0;
    bool on = false;
    int channel = 0, key = 0, velocity = 0;
};

class Synthesizer {
public:
    explicit Synthesizer(const std::filesystem::path& soundfont) {
        fluid_set_log_function(FLUID_WARN, nullptr, nullptr);
        fluid_set_log_function(FLUID_INFO, nullptr, nullptr);
        settings.reset(new_fluid_settings());  // only here, because this may already log warnings
        fluid_settings_setnum(settings.get(), "synth.sample-rate", SampleRate);
        fluid_settings_setint(settings.get(), "synth.midi-channels", 32);
        fluid_settings_setint(settings.get(), "synth.polyphony", 400);
        fluid_settings_setint(settings.get(), "synth.dynamic-sample-loading", 1);  // only the instruments that play
        fluid_settings_setnum(settings.get(), "synth.gain", 0.3);
        fluid_settings_setnum(settings.get(), "synth.reverb.room-size", 0.75);
        fluid_settings_setnum(settings.get(), "synth.reverb.damp", 0.25);
        fluid_settings_setnum(settings.get(), "synth.reverb.width", 0.9);
        fluid_settings_setnum(settings.get(), "synth.reverb.level", 0.8);
        synth.reset(new_fluid_synth(settings.get()));
        font = fluid_synth_sfload(synth.get(), soundfont.c_str(), 0);
        if (font == FLUID_FAILED) throw std::runtime_error(soundfont.string() + " can't be read: run tools/install-packages");
    }

    void Seat(int channel, const Instrument& instrument) {
        constexpr int volume = 7, pan = 10, reverb = 91, chorus = 93;
        const auto [bank, program] = FindPreset(instrument);
        fluid_synth_set_channel_type(synth.get(), channel, instrument.drums ? CHANNEL_TYPE_DRUM : CHANNEL_TYPE_MELODIC);
        fluid_synth_program_select(synth.get(), channel, font, bank, program);
        const auto control = [&](int number, float value) {
            fluid_synth_cc(synth.get(), channel, number, std::clamp(int(std::lround(value * 127)), 0, 127));
        };
        control(volume, std::sqrt(instrument.volume));  // the synthesizer squares it
        control(pan, 0.5f + instrument.pan / 2);
        control(reverb, instrument.room);
        control(chorus, 0);
    }

    void Play(const Event& event) {
        if (event.on)
            fluid_synth_noteon(synth.get(), event.channel, event.key, event.velocity);
        else
            fluid_synth_noteoff(synth.get(), event.channel, event.key);
    }

    void Render(Sound& sound, size_t from, size_t until) {
        if (until > from)
            fluid_synth_write_float(synth.get(), int(until - from), sound.channels[0].data() + from, 0, 1, sound.channels[1].data() + from,
                                    0, 1);
    }

private:
    std::pair<int, int> FindPreset(const Instrument& instrument) {
        constexpr int drumKits = 128;
        fluid_sfont_t* all = fluid_synth_get_sfont_by_id(synth.get(), font);
        fluid_sfont_iteration_start(all);
        while (fluid_preset_t* preset = fluid_sfont_iteration_next(all))
            if (fluid_preset_get_name(preset) == instrument.preset && (fluid_preset_get_banknum(preset) == drumKits) == instrument.drums)
                return {fluid_preset_get_banknum(preset), fluid_preset_get_num(preset)};
        throw std::runtime_error("the soundfont has no \"" + instrument.preset + "\"");
    }

    std::unique_ptr<fluid_settings_t, decltype(&delete_fluid_settings)> settings{nullptr, delete_fluid_settings};
    std::unique_ptr<fluid_synth_t, decltype(&delete_fluid_synth)> synth{nullptr, delete_fluid_synth};
    int font = 0;
};

// Turns the volume down some milliseconds before a loud moment, so that nothing exceeds the limit or gets distorted.
void Limit(Sound& sound, float limit) {
    constexpr size_t ahead = SampleRate / 200;  // samples
    // The share of the remaining way back to full volume that each sample makes. After 0.15 s only e^-8 of the way is left.
    constexpr float release = 8 / (SampleRate * 0.15f);
    const size_t length = sound.Length();

    // 1. The gain that each moment allows, which also holds for those shortly before it.
    Samples allowed(length, 1);
    for (size_t i = 0; i < length; ++i) {
        const float peak = std::max(std::abs(sound.channels[0][i]), std::abs(sound.channels[1][i]));
        if (peak <= limit) continue;
        for (size_t at = i - std::min(i, ahead); at <= i; ++at) allowed[at] = std::min(allowed[at], limit / peak);
    }

    // 2. The gain falls at once and rises slowly. The mean over the last moments makes a slope of each step, which is all the way down when
    // the peak comes.
    float gain = 1;
    for (float& value : allowed) value = gain = std::min(value, gain + (1 - gain) * release);
    double sum = double(ahead);
    for (size_t i = 0; i < length; ++i) {
        sum += allowed[i] - (i >= ahead ? allowed[i - ahead] : 1);
        for (Samples& channel : sound.channels) channel[i] *= std::min(1.f, float(sum / double(ahead)));
    }
    for (Samples& channel : sound.channels)
        for (float& sample : channel) sample = std::clamp(sample, -limit, limit);
}

void Master(Sound& sound, float loudness) {
    // 1. Below 35 Hz a phone plays nothing, and headphones only press on the ear.
    for (Samples& channel : sound.channels) FilterSound(channel, FilterKind::Highpass, {35, 35}, 0.7f);

    // 2. Make the piece as loud as its kind. Limiting takes some loudness away again, so this takes a few steps.
    const float limit = std::pow(10.f, -1.5f / 20);  // -1.5 dB: the compression adds a little to sharp peaks
    const Sound clean = sound;
    double gain = 1;
    for (int i = 0; i < 3; ++i) {
        gain *= std::pow(10, (loudness - MeanLoudness(LoudnessCurve(sound.channels))) / 20);
        sound = clean;
        for (Samples& channel : sound.channels)
            for (float& sample : channel) sample *= float(gain);
        Limit(sound, limit);
    }

    // 3. The last of the echo fades.
    constexpr size_t fade = SampleRate;
    for (Samples& channel : sound.channels)
        for (size_t i = 0; i < std::min(fade, channel.size()); ++i) channel[channel.size() - 1 - i] *= float(i) / fade;
}
}

Sound Perform(const Score& score, const std::filesystem::path& soundfont) {
    Synthesizer synthesizer(soundfont);
    for (size_t i = 0; i < score.instruments.size(); ++i) synthesizer.Seat(int(i), score.instruments[i]);

    std::vector<Event> events;
    constexpr float usualVelocity = 92;  // 127 is the hardest stroke
    for (const Score::Note& note : score.notes) {
        const int velocity = std::clamp(int(note.volume * usualVelocity), 1, 127), channel = int(note.instrument);
        events.push_back({note.start, true, channel, note.key, velocity});
        constexpr double gap = 0.012;  // a key must be up before it goes down again
        events.push_back({note.start + std::max(note.length - gap, gap), false, channel, note.key, 0});
    }
    std::ranges::sort(events, {}, [](const Event& event) { return std::tuple(event.time, event.on, event.channel, event.key); });

    const auto length = size_t((score.length + ringing) * SampleRate);
    Sound sound{{Samples(length), Samples(length)}};
    size_t done = 0;
    for (const Event& event : events) {
        const size_t at = std::clamp(size_t(std::max(0., event.time) * SampleRate), done, length);
        synthesizer.Render(sound, done, at);
        done = at;
        synthesizer.Play(event);
    }
    synthesizer.Render(sound, done, length);
    Master(sound, score.loudness);
    return sound;
}
