#pragma once

#include <vector>

#include "tools/soundmaker/Recipe.h"

// Filters of second order; the limit may glide from the first sample to the last.
enum class FilterKind { Lowpass, Highpass };
void FilterSound(std::vector<float>& samples, FilterKind kind, Glide limit, float resonance);
