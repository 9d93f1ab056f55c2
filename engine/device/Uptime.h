#pragma once

#include <ctime>

namespace Device {
// Seconds on a clock that goes on between frames, and also while the device sleeps.
inline double Uptime() {
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}
}
