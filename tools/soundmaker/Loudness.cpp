#include "tools/soundmaker/Loudness.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr size_t window = 48000 * 4 / 10, step = 48000 / 10;

void Biquad(std::vector<float>& samples, double b0, double b1, double b2, double a1, double a2) {
    double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
    for (float& sample : samples) {
        const double x = sample, y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
        x2 = x1;
        x1 = x;
        y2 = y1;
        y1 = y;
        sample = float(y);
    }
}

// The constant 0.691 is what the standard's filters add to a tone of 1 kHz.
double Energy(double loudness) {
    return std::pow(10, (loudness + 0.691) / 10);
}

double MeanAbove(const std::vector<double>& curve, double limit) {
    double sum = 0;
    int count = 0;
    for (double loudness : curve)
        if (loudness > limit) {
            sum += Energy(loudness);
            ++count;
        }
    return count == 0 ? -120 /* as quiet as silence */ : -0.691 + 10 * std::log10(sum / count);
}
}

std::vector<double> LoudnessCurve(std::vector<std::vector<float>> channels) {
    const size_t length = channels[0].size(), windows = length <= window ? 1 : (length - window) / step + 1;
    std::vector<double> curve(windows);
    for (std::vector<float>& channel : channels) {
        // The standard's two filters at 48 kHz: the head boosts high tones, and the ear hardly hears the lowest.
        Biquad(channel, 1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585);
        Biquad(channel, 1, -2, 1, -1.99004745483398, 0.99007225036621);
        for (size_t i = 0; i < windows; ++i)
            for (size_t at = i * step; at < std::min(i * step + window, length); ++at)
                curve[i] += double(channel[at]) * channel[at] / window;
    }
    for (double& value : curve) value = -0.691 + 10 * std::log10(value + 1e-12);
    return curve;
}

double Loudest(const std::vector<double>& curve) {
    return std::ranges::max(curve);
}

double MeanLoudness(const std::vector<double>& curve) {
    // The standard leaves out silence, and whatever is far quieter than the rest.
    return MeanAbove(curve, std::max(-70., MeanAbove(curve, -70) - 10));
}
