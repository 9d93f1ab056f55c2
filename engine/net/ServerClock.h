#pragma once

#include <cmath>

// Estimates a server's clock from its answers. Each answer is off by at most half its round trip, so the quickest one counts.
class ServerClock {
public:
    void Hear(double sent, double serverTime, double now) {
        constexpr double drift = 0.00025;  // seconds a second, more than two clocks drift apart: the best answer slowly loses its weight
        const double error = (now - sent) / 2, heard = serverTime + error - now;
        const bool isWorse = error > bestError + (now - bestTime) * drift;
        // A worse answer counts only if the best one can't be true any more. That is so after the device has slept, because its own clock
        // stood still.
        if (isWorse && std::abs(heard - offset) <= error + bestError) return;
        offset = heard;
        bestError = error;
        bestTime = now;
    }
    double Offset() const { return offset; }  // seconds by which the server's clock is ahead of this device's

private:
    double offset = 0, bestError = INFINITY, bestTime = 0;
};
