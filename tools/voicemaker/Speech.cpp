#include "tools/voicemaker/Speech.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <fstream>
#include <stdexcept>

#include "tools/soundmaker/Filter.h"
#include "tools/soundmaker/Mastering.h"
#include "tools/soundmaker/Synthesizer.h"

namespace {
using Samples = std::vector<float>;

bool RunProgram(std::vector<std::string> words) {
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    pid_t child = 0;
    int status = 0;
    return posix_spawnp(&child, arguments[0], nullptr, nullptr, arguments.data(), environ) == 0 && waitpid(child, &status, 0) == child &&
           status == 0;
}

// As espeak-ng and flite write it: a header of 44 bytes, then one channel of 16 bits.
Samples ReadWave(const std::filesystem::path& file) {
    constexpr int rateAt = 24, samplesAt = 44;
    std::ifstream in(file, std::ios::binary);
    uint32_t rate = 0;
    in.seekg(rateAt).read(reinterpret_cast<char*>(&rate), sizeof rate).seekg(samplesAt);
    Samples recorded;
    for (int16_t sample = 0; in.read(reinterpret_cast<char*>(&sample), sizeof sample);) recorded.push_back(sample);
    if (rate == 0) return {};

    // Linear interpolation is good enough, because the radio cuts off the high tones that it adds.
    Samples samples;
    const double step = double(rate) / SampleRate;
    for (double at = 0; at + 1 < double(recorded.size()); at += step) {
        const auto before = size_t(at);
        samples.push_back(std::lerp(recorded[before], recorded[before + 1], float(at - std::floor(at))));
    }
    return samples;
}

void Filter(Samples& samples, FilterKind kind, float hertz, float resonance = 0.7f) {
    FilterSound(samples, kind, {hertz, hertz}, resonance);  // the same from the first sample to the last
}
}

Samples Speak(const Speaker& speaker, const std::string& text, const std::filesystem::path& scratch) {
    std::vector<std::string> words = {speaker.program};
    words.insert(words.end(), speaker.options.begin(), speaker.options.end());
    if (speaker.program == "flite")
        words.insert(words.end(), {"-t", text, "-o", scratch});
    else  // -b 1: the text is UTF-8; -z: no pause at the end.
        words.insert(words.end(), {"-b", "1", "-z", "-w", scratch, "--", text});
    if (!RunProgram(words)) throw std::runtime_error(speaker.program + " has failed, or is missing: run tools/install-packages");
    Samples samples = ReadWave(scratch);
    std::filesystem::remove(scratch);

    float peak = 0;
    for (float sample : samples) peak = std::max(peak, std::abs(sample));
    if (peak == 0) throw std::runtime_error(speaker.program + " says nothing for \"" + text + "\"");
    for (float& sample : samples) sample /= peak;
    return samples;
}

Sound ThroughRadio(Samples speech, const Recipe& radio) {
    // 1. The speaker lets go of the button.
    const Samples closing = Synthesize(radio).channels[0];
    speech.insert(speech.end(), closing.begin(), closing.end());

    // 2. No tones lower than a small loudspeaker plays, and a peak where the consonants are, which carries them over the noise of a battle.
    Filter(speech, FilterKind::Highpass, 200);
    Filter(speech, FilterKind::Highpass, 260);  // the two together cut more steeply
    Filter(speech, FilterKind::Lowpass, 5200, 1.5f);
    Sound sound{{std::move(speech)}};
    Master(sound, radio);

    // 3. What saturation has added above the band must go before samples are left out.
    Samples& full = sound.channels[0];
    for (float resonance : {0.52f, 0.71f, 1.93f}) Filter(full, FilterKind::Lowpass, 6600, resonance);  // Butterworth, sixth order
    static_assert(SampleRate % RadioRate == 0);
    Samples thinned;
    for (size_t i = 0; i < full.size(); i += SampleRate / RadioRate) thinned.push_back(full[i]);
    return {{std::move(thinned)}};
}
