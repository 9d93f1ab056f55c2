#pragma once

#include <vector>

// A value that may glide while its layer sounds: "120" or "120>40".
struct Glide {
    float from = 0, to = 0;
    float At(float share) const;  // in equal ratios, as the ear hears it
};

// Filters of second order; the limit, in hertz, may glide from the first sample to the last.
enum class FilterKind { Lowpass, Highpass };
void FilterSound(std::vector<float>& samples, FilterKind kind, Glide limit, float resonance);
