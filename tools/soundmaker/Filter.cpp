#include "tools/soundmaker/Filter.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Maths.h"
#include "tools/soundmaker/Sound.h"

float Glide::At(float share) const {
    return from == to || from <= 0 || to <= 0 ? from : from * std::pow(to / from, share);
}

void FilterSound(std::vector<float>& samples, FilterKind kind, Glide limit, float resonance) {
    // A state-variable filter with trapezoidal integration: stable while its limit moves.
    constexpr size_t stepsPerLimit = 32;  // samples until the gliding limit is calculated again
    const float k = 1 / std::max(resonance, 0.1f);
    float a1 = 0, a2 = 0, a3 = 0, first = 0, second = 0;  // factors that follow from the limit; the state of the two integrators
    for (size_t i = 0; i < samples.size(); ++i) {
        if (i % stepsPerLimit == 0) {
            const float hertz = Clamp(limit.At(float(i) / float(samples.size())), 10, SampleRate * 0.45f);
            const float g = std::tan(Pi * hertz / SampleRate);
            a1 = 1 / (1 + g * (g + k));
            a2 = g * a1;
            a3 = g * a2;
        }
        const float in = samples[i], rest = in - second;
        const float band = a1 * first + a2 * rest, low = second + a2 * first + a3 * rest;
        first = 2 * band - first;
        second = 2 * low - second;
        samples[i] = kind == FilterKind::Lowpass ? low : in - k * band - low;
    }
}
