#pragma once

#include <cmath>

// What a server's clock shows, by its answers. Each is off by half its way at most, so the quickest one counts.
class ServerClock {
public:
    void Hear(double sent, double serverTime, double now) {
        constexpr double drift = 0.00025;  // seconds a second, more than any two clocks': so the best answer loses its worth slowly
        const double error = (now - sent) / 2, heard = serverTime + error - now;
        const bool isWorse = error > bestError + (now - bestTime) * drift;
        // A worse answer counts only if the best one can't be true any more: the device has slept, and its own clock stood still meanwhile.
        if (isWorse && std::abs(heard - offset) <= error + bestError) return;
        offset = heard;
        bestError = error;
        bestTime = now;
    }
    double Offset() const { return offset; }  // seconds by which the server's clock is ahead of the own one

private:
    double offset = 0, bestError = INFINITY, bestTime = 0;
};
