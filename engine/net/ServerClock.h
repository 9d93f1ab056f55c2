#pragma once

#include <cmath>

// What a server's clock shows, by its answers. Each is off by half its way at most, so the quickest one counts.
class ServerClock {
public:
    void Hear(double sent, double serverTime, double now) {
        constexpr double drift = 0.00025;  // seconds a second, more than any two clocks': so the best answer loses its worth slowly
        const double error = (now - sent) / 2, heard = serverTime + error - now;
        const bool isWorse = error > bestError + (now - bestTime) * drift;
        // When they can't both be true, the own clock has stood still meanwhile: the device has slept.
        if (isWorse && std::abs(heard - offset) <= error + bestError) return;
        offset = heard;
        bestError = error;
        bestTime = now;
    }
    double Offset() const { return offset; }  // from the own clock

private:
    double offset = 0, bestError = INFINITY, bestTime = 0;
};
