#pragma once

#include <vector>

// Loudness as ITU-R BS.1770 measures it, at 48 kHz: a number for each 0.4 seconds, ten times a second, in LUFS.
std::vector<double> LoudnessCurve(std::vector<std::vector<float>> channels);

// The loudest of them, and the mean of all that isn't a pause.
double Loudest(const std::vector<double>& curve);
double MeanLoudness(const std::vector<double>& curve);
